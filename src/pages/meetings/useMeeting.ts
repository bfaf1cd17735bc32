/*
 * Takes a user through a visit to a meeting: it opens camera and microphone, asks the service for
 * admission, then connects a MeetingRoom. If the user has not chosen the room, the hook only loads
 * the members and waits for enter(). One effect owns the visit, and its cleanup undoes whatever
 * stages were reached when the room changes, the user retries or the page closes. The page gets
 * the resulting state and the switches from the returned object.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { type MediaWish, openMedia, switchToLoudspeaker } from '#/platform/media/webRtc';
import { Unavailable } from '#/platform/unavailable';
import { useLatest } from '#/platform/useLatest';
import { enterMeeting, getMembers, type MeetingMember } from '#/services/meetings';
import { serverMessage } from '#/transport/request';
import { consumeChoice } from './chosenRoom';
import { MeetingRoom, type Participant } from './MeetingRoom';
import { toastLog } from './toastLog';

interface Options {
  roomId: string;
  wish: MediaWish;
  /** The microphone is on from the start. */
  isHeard: boolean;
  onKicked: () => void;
  /** Called if the user cannot enter, after the reason was shown. */
  onRefused: () => void;
}

/**
 * A disabled track stays open, so it can be enabled again without asking for the device anew.
 */
const switchTracks = (media: MediaStream, kind: string, isOn: boolean) => {
  for (const track of media.getTracks()) if (track.kind === kind) track.enabled = isOn;
};

/**
 * The user's visit to a meeting. When the page closes, the visit ends at any stage and releases camera and microphone.
 */
export function useMeeting(options: Options) {
  const { roomId, wish } = options;
  // The initializer keeps later renders from consuming a choice again. A missing roomId counts as
  // wanted, so that visit() reports the problem instead of the page asking for consent.
  const [isWanted, setWanted] = useState(() => consumeChoice(roomId) || !roomId);
  const [media, setMedia] = useState<MediaStream>();
  const [joined, setJoined] = useState(false);
  const [members, setMembers] = useState<MeetingMember[]>([]);
  const [participants, setParticipants] = useState<Participant[]>([]);
  const [enableRecording, setEnableRecording] = useState(false);
  const [microphone, setMicrophone] = useState(options.isHeard);
  const [camera, setCamera] = useState(Boolean(wish.camera));
  /** Why the device provides no video or audio. The user can solve the problem and retry. */
  const [problem, setProblem] = useState<string>();
  // Counting up runs the effect again although the room is the same.
  const [attempt, setAttempt] = useState(0);
  const room = useRef<MeetingRoom>(undefined);
  // The effect reads the wish and the callbacks through this ref, so a render that brings new ones
  // does not restart the visit.
  const latest = useLatest(options);

  const refreshMembers = useCallback(async () => {
    const present = await getMembers(roomId);
    setMembers(present);
    return present;
  }, [roomId]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: every attempt is a new visit
  useEffect(() => {
    if (!isWanted) {
      refreshMembers().catch((error) => logError('members of a meeting', error));
      return;
    }
    // Tells the asynchronous steps below that the visit ended while they were waiting.
    let left = false;
    // What has to be undone, in the order in which it was set up.
    const ends: (() => void)[] = [];
    const end = () => {
      left = true;
      // The latest step is undone first: the room is left, then the loudspeaker is reset, then the
      // tracks stop. Since splice empties the list, a second call, such as closing the page after
      // a removal, finds nothing left to do.
      for (const one of ends.splice(0).reverse()) one();
    };
    const visit = async () => {
      if (!roomId) throw new Error(t('会议信息为空'));
      const own = await openMedia(latest.current.wish);
      const close = () => {
        for (const track of own.getTracks()) track.stop();
      };
      // If the visit ended while the devices were opening, end() ran before these tracks were in
      // the list. They have to be stopped here.
      if (left) return close();
      ends.push(close, switchToLoudspeaker());
      const { isHeard, wish: wanted } = latest.current;
      // A new visit starts with the values from the options. A microphone that was muted before a
      // retry is back at isHeard, in the track and in the state alike.
      switchTracks(own, 'audio', isHeard);
      setMicrophone(isHeard);
      setCamera(Boolean(wanted.camera));
      setMedia(own);
      const admission = await enterMeeting(roomId);
      // The tracks are already stopped at this point, and a room opened now would never be left.
      if (left) return;
      setMembers(admission.members);
      setEnableRecording(Boolean(admission.enableRecording));
      const opened = new MeetingRoom({
        roomId,
        me: String(storage.getMemberId()),
        after: admission.lastSignal ?? 0,
        iceServers: admission.iceServers,
        media: own,
        onKicked: () => {
          if (left) return;
          // Stop filming now, not only when the user has read the notice.
          end();
          // end() releases the devices but leaves the state alone. The page stays open after a
          // removal, so the state is reset here.
          setJoined(false);
          setMedia(undefined);
          setParticipants([]);
          latest.current.onKicked();
        },
        onChange: (others) => {
          setParticipants(others);
          refreshMembers().catch((error) => logError('members of a meeting', error));
        },
      });
      // Added before enter() is awaited, so that closing the page during that wait leaves the room
      // too.
      ends.push(() => opened.leave());
      room.current = opened;
      await opened.enter();
      if (!left) setJoined(true);
    };
    visit().catch((error) => {
      logError('entering a meeting', error);
      // Once the visit is over, an error is only logged and the user sees no notice.
      if (left) return;
      // A device problem keeps the page open for a retry. Other errors show a notice and end in
      // onRefused.
      if (error instanceof Unavailable) return setProblem(t(error.message));
      toastLog(t('进入会议失败'), serverMessage(error, (error as Error).message));
      latest.current.onRefused();
    });
    return end;
  }, [roomId, attempt, isWanted]);

  return {
    /** The user must confirm before entering. */
    isAsked: !isWanted,
    enter: () => setWanted(true),
    media,
    joined,
    members,
    participants,
    enableRecording,
    microphone,
    camera,
    problem,
    refreshMembers,
    retry: () => {
      setProblem(undefined);
      setAttempt(attempt + 1);
    },
    switchMicrophone: () => {
      // Before the media is there, only the state changes.
      if (media) switchTracks(media, 'audio', !microphone);
      setMicrophone(!microphone);
    },
    switchCamera: () => {
      if (media) switchTracks(media, 'video', !camera);
      // There is no room before the admission, hence the optional call.
      room.current?.sendCameraState(!camera);
      setCamera(!camera);
    },
  };
}
