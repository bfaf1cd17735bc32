import { defaultLevels, type FlawLevel } from '#/core/constants/standardPhrases';
import type { Coded } from '../requests';

export { defaultLevels, type FlawLevel };

export const toLevels = (entries: readonly Coded[]): FlawLevel[] =>
  entries.map(({ code = '', name = '' }) => ({ key: code, name }));

/** The first level where none is asked for. A stored one that the list lacks keeps its key, and its name if known. */
export function findLevel(levels: readonly FlawLevel[], key?: string | null): FlawLevel | undefined {
  if (!key) return levels[0];
  return [...levels, ...defaultLevels].find((level) => level.key === key) ?? { key, name: '' };
}

/** A standard's number of days; nothing for an empty one or 0. */
export const toDays = (value: unknown): number | undefined => Number.parseInt(String(value ?? ''), 10) || undefined;

/** Of several standards the strictest counts. */
export const fewestDays = (standards: readonly { lastRectificationDate?: unknown }[] = []): number | undefined => {
  const days = standards.flatMap(({ lastRectificationDate }) => toDays(lastRectificationDate) ?? []);
  return days.length ? Math.min(...days) : undefined;
};
