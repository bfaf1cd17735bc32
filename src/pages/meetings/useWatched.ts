import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import type { Participant } from './MeetingRoom';
import { toastLog } from './toastLog';

/** Of those who film, the one who is in sight. He stays so when another one begins to film, of which a notice tells. */
export function useWatched(participants: readonly Participant[]): Participant | undefined {
  const filming = participants.filter(({ hasVideo }) => hasVideo);
  const [watched, setWatched] = useState<string>();
  const seen = filming.find(({ session }) => session === watched) ?? filming[0];
  if (seen?.session !== watched) setWatched(seen?.session);
  const more = filming.find((one) => one !== seen);
  const both = seen && more ? `${seen.memberId} ${more.memberId}` : '';
  useEffect(() => {
    const [shown = '', late] = both.split(' ');
    if (late)
      toastLog(t('暂不支持多端视频接入'), t('当前视频资源用户{{shown}}, 新视频资源用户{{late}}', { shown, late }));
  }, [both]);
  return seen;
}
