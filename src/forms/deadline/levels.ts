import { defaultLevels, type FlawLevel } from '#/core/constants/standardPhrases';
import type { Coded } from '../requests';

export { defaultLevels, type FlawLevel };

export const toLevels = (entries: readonly Coded[]): FlawLevel[] =>
  entries.map(({ code = '', name = '' }) => ({ key: code, name }));

/** Returns the level with this key, or the first one if there is no key. An unknown key is kept, without a name. */
export function findLevel(levels: readonly FlawLevel[], key?: string | null): FlawLevel | undefined {
  if (!key) return levels[0];
  return [...levels, ...defaultLevels].find((level) => level.key === key) ?? { key, name: '' };
}

/** Parses a standard's number of days. Empty values and 0 return undefined. */
export const toDays = (value: unknown): number | undefined => Number.parseInt(String(value ?? ''), 10) || undefined;

/** Of several standards, the shortest deadline applies. */
export const fewestDays = (standards: readonly { lastRectificationDate?: unknown }[] = []): number | undefined => {
  const days = standards.flatMap(({ lastRectificationDate }) => toDays(lastRectificationDate) ?? []);
  return days.length ? Math.min(...days) : undefined;
};
