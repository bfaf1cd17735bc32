import { useEffect } from 'react';
import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { useLatest } from '#/platform/useLatest';
import { usePublish } from './engine';

/** Forms take phrases, levels and deadlines from the standards of what is checked. */
export const { useStandardDefaultSetting: hasStandards } = EditionConfig;

/** Where fields hear that the same things were checked as before: their phrases are offered anew, and all else stays. */
export const checkedAgain = (topic: string): string => `${topic}.again`;

interface WithId {
  id?: Id;
}

/** Offers the phrases for what a form begins with, of which it may hold no more than the name. */
export function useFirstStandards(
  topic: string,
  checked: readonly WithId[],
  load: () => Promise<readonly (WithId | undefined)[]>,
): void {
  const publish = usePublish();
  const ids = checked.map(({ id }) => id || '').join();
  const latest = useLatest(ids);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is chosen later brings its standard along
  useEffect(() => {
    if (!ids || !hasStandards()) return;
    const offer = (standards: readonly (WithId | undefined)[]) => {
      const own = standards.filter((one) => checked.some(({ id }) => sameId(id, one?.id)));
      if (latest.current === ids) publish(checkedAgain(topic), own);
    };
    load().then(offer, (error) => logError('standards of a form', error));
  }, []);
}
