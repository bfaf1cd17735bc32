import { useEffect } from 'react';
import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { useLatest } from '#/platform/useLatest';
import { usePublish } from './engine';

/** Whether forms take phrases, levels and deadlines from the standards of the checked items. */
export const { useStandardDefaultSetting: hasStandards } = EditionConfig;

/** The topic for a repeated choice of the same items. Fields then offer the phrases again and change nothing else. */
export const repeatedTopic = (topic: string): string => `${topic}.again`;

interface WithId {
  id?: Id;
}

/** Offers the phrases for a form's initial items. A stored record may contain only their names, so they are loaded. */
export function useFirstStandards(
  topic: string,
  checked: readonly WithId[],
  load: () => Promise<readonly (WithId | undefined)[]>,
): void {
  const publish = usePublish();
  const ids = checked.map(({ id }) => id || '').join();
  const latest = useLatest(ids);
  // biome-ignore lint/correctness/useExhaustiveDependencies: items that are chosen later include their standard
  useEffect(() => {
    if (!ids || !hasStandards()) return;
    const offer = (standards: readonly (WithId | undefined)[]) => {
      const own = standards.filter((one) => checked.some(({ id }) => sameId(id, one?.id)));
      if (latest.current === ids) publish(repeatedTopic(topic), own);
    };
    load().then(offer, (error) => logError('standards of a form', error));
  }, []);
}
