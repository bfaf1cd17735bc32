/*
 * Offers a choice between the online meeting and recording offline, and follows the network state
 * to tell which is possible. Either choice replaces this page with the next one and hands on the
 * parameters it was opened with. Only the online choice records the room with `chooseRoom`, after
 * the effect on mounting has discarded an earlier one.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { PageName } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { model } from '#/platform/device/device';
import { publishNamed } from '#/platform/events';
import { fetchState, type NetworkState, onChange } from '#/platform/network';
import { lockLandscape } from '#/platform/window/orientation';
import { AppText } from '#/widgets/AppText';
import { chooseRoom, consumeChoice } from './chosenRoom';
import { MeetingFrame } from './MeetingFrame';
import type { MeetingParams } from './RTCMeetingPage';

interface Props {
  navigation: Navigator;
  route: { key: string; params?: MeetingParams };
}

/** Whether the device is worn on the head, with its screen sideways. Only the DSJ models are held upright. */
export const isHeadMounted = (): boolean => !model.startsWith('DSJ-');

/** On a device that is worn on the head: lets the user enter the meeting, or record on the device. */
export default function RTCModeChooserPage({ navigation, route }: Props) {
  const { params = {} } = route;
  const { roomId = '' } = params.item ?? {};
  const { title, noticeKey, landscape = isHeadMounted() } = params;
  // Undefined until the first answer arrives. The status text is empty until then, and the online
  // button is already enabled.
  const [network, setNetwork] = useState<NetworkState>();
  // Discard an earlier choice, because the user decides on this page whether to enter the room.
  useEffect(() => void consumeChoice(roomId), [roomId]);
  useEffect(() => (landscape ? lockLandscape() : undefined), [landscape]);
  useEffect(() => {
    // `fetchState` can answer after the page has gone, so the flag drops late results. Stopping
    // the subscription alone would not cover a request that is already running.
    let shown = true;
    // A change serves only as a trigger; the state itself is fetched anew.
    const look = () => void fetchState().then((state) => shown && setNetwork(state));
    look();
    const stop = onChange(look);
    return () => {
      shown = false;
      stop();
    };
  }, []);
  // Compares with false exactly, so a state that is not known yet does not block the online
  // choice.
  const isOffline = network?.isConnected === false;
  // Puts the resolved `landscape` into the parameters, so the next page receives the orientation
  // used here even if the opener gave none.
  const open = (page: PageName) => storage.replaceNext(navigation, page, { ...params, landscape });
  const leave = () => {
    // Uses the topic of the opener, which was also meant for the meeting page. When a mode is
    // chosen, this message is not sent, and the topic travels on in `params`.
    publishNamed(noticeKey, { messageType: 'goBack' });
    storage.goBack(navigation, route.key);
  };
  const state = () => {
    if (!network) return '';
    return isOffline ? t('当前设备无法连接网络') : t('请选择工作模式');
  };
  return (
    <MeetingFrame
      title={title || t('现场采集')}
      onBack={leave}
      text={
        <View style={styles.choices}>
          {network?.type === 'wifi' && <AppText style={styles.text}>{t('当前网络类型为Wi-Fi')}</AppText>}
          <AppText role="status" style={styles.text}>
            {state()}
          </AppText>
          {!EditionConfig.onlyScanButton() && (
            <Pressable
              role="button"
              disabled={isOffline}
              style={[styles.button, { backgroundColor: AppTheme.primaryColor }, isOffline && styles.faint]}
              onPress={() => {
                // Must come before the page opens, so that the choice is already there when the
                // next page starts.
                chooseRoom(roomId);
                open('RTCClientLocalPage');
              }}
            >
              <AppText style={styles.text}>{t('进入在线会议')}</AppText>
            </Pressable>
          )}
          <Pressable role="button" style={styles.button} onPress={() => open('LocalVideoRecordPage')}>
            <AppText style={styles.text}>{t('进入离线模式')}</AppText>
          </Pressable>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  choices: { alignItems: 'center', gap: 16 },
  text: { fontSize: font.value, color: color.white, textAlign: 'center' },
  button: {
    minWidth: 240,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: color.white,
    borderRadius: radius.card,
  },
  faint: { opacity: 0.3 },
});
