import type { Coded } from '../requests';

export interface FlawLevel {
  key: string;
  name: string;
}

/** How serious a flaw is. */
export const defaultLevels: readonly FlawLevel[] = [
  { key: 'GENERAL', name: '一般' },
  { key: 'LARGER', name: '较大' },
  { key: 'MAJOR', name: '重大' },
];

export const toLevels = (entries: readonly Coded[]): FlawLevel[] =>
  entries.map(({ code = '', name = '' }) => ({ key: code, name }));

/** The first level where none is asked for. A stored one that the list lacks keeps its key, and its name if known. */
export function findLevel(levels: readonly FlawLevel[], key?: string | null): FlawLevel | undefined {
  if (!key) return levels[0];
  return [...levels, ...defaultLevels].find((level) => level.key === key) ?? { key, name: '' };
}

/** A standard's number of days; nothing for an empty one or 0. */
export const toDays = (value: unknown): number | undefined => Number.parseInt(String(value ?? ''), 10) || undefined;
