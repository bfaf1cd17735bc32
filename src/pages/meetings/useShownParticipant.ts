/*
 * Picks one video out of those who film and tells the user about a second one. The choice is kept
 * as a session, so it outlasts new participant arrays.
 */
import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import type { MeetingMember } from '#/services/meetings';
import type { Participant } from './MeetingRoom';
import { toastLog } from './toastLog';

/** The participant whose video is shown. If another one starts filming, the first one stays and a notice names both. */
export function useShownParticipant(
  participants: readonly Participant[],
  members: readonly MeetingMember[],
): Participant | undefined {
  const filming = participants.filter(({ hasVideo }) => hasVideo);
  const [watched, setWatched] = useState<string>();
  const seen = filming.find(({ session }) => session === watched) ?? filming[0];
  // Setting the state while rendering makes React render again at once, and then both values
  // agree. If A stops and B takes over, B stays even when A returns as the first in the list.
  if (seen?.session !== watched) setWatched(seen?.session);
  const more = filming.find((one) => one !== seen);
  const nameOf = ({ memberId }: Participant) => members.find(({ id }) => sameId(id, memberId))?.name ?? memberId;
  const notice =
    seen && more
      ? t('当前视频资源用户{{shown}}, 新视频资源用户{{late}}', { shown: nameOf(seen), late: nameOf(more) })
      : undefined;
  // The notice is a string and is compared by value, so a render with the same names does not
  // repeat it.
  useEffect(() => {
    if (notice) toastLog(t('暂不支持多端视频接入'), notice);
  }, [notice]);
  return seen;
}
