/*
 * Shows a meeting either to the user on site, who sees their own camera, or to a viewer, who sees
 * one chosen participant. `useMeeting` supplies the connection state, members and streams, and the
 * page turns them into a picture, a status text and buttons. Leaving, being refused, being kicked
 * and ending the meeting all end in `leave`, which acts once. Two refs, `hasLeft` and `isClosing`,
 * let callbacks that arrive late see what has happened meanwhile.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { publishNamed } from '#/platform/events';
import { LiveVideo, type VideoHandle } from '#/platform/media/webRtc';
import { useLatest } from '#/platform/useLatest';
import { onShutterKey } from '#/platform/window/hardwareKeys';
import { keepAwake } from '#/platform/window/keepAwake';
import { lockLandscape, lockPortrait } from '#/platform/window/orientation';
import { isMe } from '#/rights/persons';
import { closeMeeting } from '#/services/meetings';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { MeetingFrame, TopButton } from './MeetingFrame';
import { MeetingStatus } from './MeetingStatus';
import { keepPicture, switchRecording } from './meetingActions';
import { RtcImageButton } from './RtcImageButton';
import { closePane, openPane } from './SelectListPane';
import { toastLog } from './toastLog';
import { useMeeting } from './useMeeting';
import { useShownParticipant } from './useShownParticipant';

export interface MeetingParams {
  title?: string;
  /**
   * If missing, the page that receives the parameters decides. An explicit false is kept, because
   * destructuring defaults replace only undefined.
   */
  landscape?: boolean;
  /** Topic on which the page reports that it has closed. */
  noticeKey?: string;
  /** Missing if the page was opened from a menu. */
  item?: { roomId: string; creatorId?: Id };
}

interface Props {
  navigation: Navigator;
  route: { key: string; params?: MeetingParams };
  /** True for the user on site, who films. All others watch, and may speak. */
  isOnSite: boolean;
}

export function RTCMeetingPage({ navigation, route, isOnSite }: Props) {
  // Without parameters a viewer gets landscape and the user on site does not, since the default is
  // `!isOnSite`.
  const { title = t('现场采集'), item, noticeKey, landscape = !isOnSite } = route.params ?? {};
  const { roomId = '', creatorId } = item ?? {};
  const isOwner = isMe(creatorId);
  const [recording, setRecording] = useState(false);
  const video = useRef<VideoHandle>(null);

  const notifyOpener = (messageType: string) => publishNamed(noticeKey, { roomId, messageType });
  // The cleanup below is created once, so it reads the notifier through `latest` instead of
  // keeping the one of the first render. After `leave` the opener gets 'goBack' and then
  // 'Unmount'; if the page goes away in another way, it gets only 'Unmount'.
  const latest = useLatest(notifyOpener);
  useEffect(() => () => void latest.current('Unmount'), []);
  useEffect(() => keepAwake(), []);
  // Returns `closePane` as the cleanup, so the list of members does not outlive the page.
  useEffect(() => closePane, []);
  const [isWide, setWide] = useState(landscape);
  // Orientation is locked only if the page was opened for landscape. `isWide` then starts as true,
  // and the button that turns the page switches between the two locks.
  useEffect(() => {
    if (landscape) return isWide ? lockLandscape() : lockPortrait();
  }, [landscape, isWide]);
  // Refs rather than state, because callbacks of older renders must see the change at once.
  const hasLeft = useRef(false);
  const isClosing = useRef(false);
  // May be called repeatedly. When the owner ends the meeting, both the kick and the successful
  // request can lead here, and the second call must not go back one page further.
  const leave = () => {
    if (hasLeft.current) return;
    hasLeft.current = true;
    notifyOpener('goBack');
    storage.goBack(navigation, route.key);
  };

  const meeting = useMeeting({
    roomId,
    wish: isOnSite ? { camera: 'back', microphone: true } : { microphone: true },
    isHeard: isOnSite,
    onRefused: leave,
    // `meeting` is still being assigned here. The retry button may use it because it is pressed
    // only after `useMeeting` has returned.
    onKicked: () => {
      // The user who has just ended the meeting needs no notice.
      if (isClosing.current) return leave();
      const [title, reason] = [t('下线通知'), t('可能会议结束或者其它终端登录')];
      const away = { text: t('离开'), onPress: leave };
      if (platformName === 'android') ActionModal.alertTip(title, reason, away);
      else ActionModal.alertConfirmNormal(title, reason, away, { text: t('重新登录'), onPress: () => meeting.retry() });
    },
  });
  const { joined, members, participants, media } = meeting;
  // Hooks must run on each render, so the user on site passes an empty list instead of skipping
  // the call.
  const seen = useShownParticipant(isOnSite ? [] : participants, members);
  // Undefined while there is nothing to show, for example when the user on site has turned the
  // camera off. `MeetingStatus` then takes the place of the picture.
  const shown = isOnSite ? (meeting.camera ? media : undefined) : seen?.stream;

  const askToClose = () =>
    ActionModal.alertConfirm(
      t('确认结束会议吗？'),
      t('结束会议后此工作任务将关闭，状态无法恢复，请谨慎操作！'),
      undefined,
      {
        text: t('结束会议'),
        onPress: () => {
          // Set before the request, because the kick may arrive ahead of the response. A failure
          // resets it, so that a later kick shows its notice again.
          isClosing.current = true;
          closeMeeting(roomId).then(leave, (error) => {
            isClosing.current = false;
            logError('ending a meeting', error);
            if (!hasLeft.current) showFailure(reasonOf(error, t('结束会议失败')));
          });
        },
      },
    );
  const showMembers = useOneAtATime(async () => {
    Toast.loading(t('加载中...'), 0);
    // If the request fails, the list that this render already had is shown instead.
    const present = await meeting.refreshMembers().catch((error) => {
      logError('members of a meeting', error);
      return members;
    });
    const names = present.map(({ id, name }) => (sameId(id, creatorId) ? `${name}${t('(创建人)')}` : name));
    Toast.hide();
    // The user may have left during the request, and the pane would then open over another page.
    // The toast is hidden before this check, so it disappears in both cases.
    if (hasLeft.current) return;
    // The title counts at least 1, even if the list is empty.
    openPane(t('参会成员（{{count}}）', { count: Math.max(1, present.length) }), names);
  });
  // The ref is filled only while a `LiveVideo` is shown as the main picture. Without one there is
  // nothing to capture, and the user gets a message.
  const capture = () => {
    if (video.current) void keepPicture(roomId, video.current);
    else toastLog(t('没有远程视频'));
  };
  const latestCapture = useLatest(capture);
  // Subscribes once. Going through `latestCapture` makes the key use the room and handler of the
  // latest render.
  useEffect(() => onShutterKey(() => latestCapture.current()), []);

  // The buttons built here stay disabled until the user has joined. The frame's back action is not
  // tied to that, so a user who is still waiting can leave.
  const button = (icon: string, name: string, onPress: () => void) => (
    <RtcImageButton icon={icon} title={name} disabled={!joined} onPress={onPress} />
  );
  const { microphone, camera } = meeting;
  return (
    <MeetingFrame
      title={title}
      recording={recording}
      onBack={leave}
      picture={
        <>
          {shown && <LiveVideo ref={video} stream={shown} isMuted={isOnSite} style={StyleSheet.absoluteFill} />}
          {/* Participants who are not shown are still heard. */}
          {participants.map(
            ({ session, stream }) =>
              stream && stream !== shown && <LiveVideo key={session} stream={stream} style={styles.soundOnly} />,
          )}
        </>
      }
      text={(!joined || !shown) && <MeetingStatus {...{ meeting, isOnSite }} />}
      topButtons={
        <>
          {!isOnSite && platformName !== 'web' && (
            <TopButton text={isWide ? t('竖屏') : t('横屏')} onPress={() => setWide(!isWide)} />
          )}
          <TopButton text={t('离开')} disabled={!joined} onPress={leave} />
          {isOwner && <TopButton text={t('结束')} isOutlined onPress={askToClose} />}
        </>
      }
      buttons={
        <>
          {button(
            microphone ? 'icon_rtc_voice_on' : 'icon_rtc_voice_off',
            microphone ? t('静音') : t('开麦'),
            meeting.switchMicrophone,
          )}
          {isOnSite &&
            button(
              camera ? 'icon_rtc_video_on' : 'icon_rtc_video_off',
              camera ? t('关摄像头') : t('开摄像头'),
              meeting.switchCamera,
            )}
          {isOwner &&
            meeting.enableRecording &&
            button(
              recording ? 'icon_rtc_stop_recording' : 'icon_rtc_record',
              recording ? t('结束录制') : t('录制'),
              () => void switchRecording(roomId, recording).then(setRecording),
            )}
          {button('icon_rtc_screen_shot', t('截图'), capture)}
          {button('icon_rtc_participant', `${t('成员')} (${Math.max(1, members.length)})`, () => void showMembers())}
        </>
      }
    />
  );
}

/**
 * The tiny, transparent view keeps the other streams mounted, so their sound plays without
 * covering the picture.
 */
const styles = StyleSheet.create({
  soundOnly: { position: 'absolute', width: 1, height: 1, opacity: 0 },
});
