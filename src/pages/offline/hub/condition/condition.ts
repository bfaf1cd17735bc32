import { formatUnixtimestamp } from '#/core/constants';
import { formatDate, twoDigits } from '#/core/date';
import type { BillJob } from '#/offline/bills';
import { type KindSettings, stateText } from '../kinds';

/** The conditions that the user has chosen. */
export interface Condition {
  types: readonly string[];
  /** Name of a range that ends today. Undefined if the user chooses the days. */
  preset?: string;
  from?: Date;
  until?: Date;
  /** An empty text means all states. */
  states: readonly string[];
  sources: readonly string[];
}

const DAY = 86_400_000;

export const presets: Record<string, number> = { 近3天: 3 * DAY, 近1周: 7 * DAY, 近1月: 31 * DAY };

const toggled = (chosen: readonly string[], value: string): string[] =>
  chosen.includes(value) ? chosen.filter((one) => one !== value) : [...chosen, value];

/** At least one type stays chosen. */
export const toggleType = (chosen: readonly string[], value: string): readonly string[] => {
  const next = toggled(chosen, value);
  return next.length ? next : chosen;
};

/** Choosing all states removes single ones, and vice versa. */
export const toggleState = (chosen: readonly string[], value: string): readonly string[] =>
  value === ''
    ? ['']
    : toggleType(
        chosen.filter((one) => one !== ''),
        value,
      );

export const toggleSource = toggled;

/** The date without leading zeros, as users write it. */
export const dayText = (date: Date): string => `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`;

const timeText = (date: Date): string => `${dayText(date)} ${date.getHours()}:${twoDigits(date.getMinutes())}`;

const asDay = (time: number): string => formatDate(time, 'yyyy-MM-dd');

/**
 * The range as a text for the user and as dates for the server, whose end date is exclusive. Undefined if a day is
 * missing.
 */
const rangeOf = ({ preset, from, until }: Condition, now: number) => {
  if (preset) {
    const start = now - (presets[preset] ?? 0);
    return { timeText: preset, startDate: asDay(start + DAY), endDate: asDay(now + DAY) };
  }
  if (!from || !until) return undefined;
  const [first, last] = from < until ? [from, until] : [until, from];
  return {
    timeText: `${dayText(first)} - ${dayText(last)}`,
    startDate: asDay(first.getTime()),
    endDate: asDay(last.getTime() + DAY),
  };
};

type Given = Omit<BillJob, 'progress' | 'total' | 'projectId' | keyof import('#/offline/projectQueues').TaskItem>;

/** The download for a condition. Undefined if its range is incomplete. */
export const jobOf = (kind: KindSettings, condition: Condition, now: number): Given | undefined => {
  const { type, jobTitle: title, types, states, sources, hasTime } = kind;
  const about = { type, title, downloadTime: timeText(new Date(now)) };
  if (!hasTime) return { ...about, downloadTime: formatUnixtimestamp(now), subTitle: '全部', timeText: '' };
  const range = rangeOf(condition, now);
  if (!range) return undefined;
  // In the order in which the choices are offered, not in which the user tapped them.
  const chosen = (all: KindSettings['types'] = [], values: readonly string[]) =>
    all.filter(({ value }) => values.includes(value));
  const qcState = chosen(states, condition.states).map(({ value }) => value);
  const subTitle = `(${qcState.map((state) => ` ${stateText(state)} `).join('')})`;
  if (!types) return { ...about, ...range, subTitle, qcState, qcStates: qcState };
  const order = ['inspection', 'practice', 'acceptance'];
  const wanted = chosen(types, condition.types).sort((a, b) => order.indexOf(a.value) - order.indexOf(b.value));
  const wantedSources = chosen(sources, condition.sources);
  const inspectionTypes = wanted.map(({ value }) => value);
  const isWanted = (...some: string[]) => some.some((value) => inspectionTypes.includes(value));
  return {
    ...about,
    ...range,
    subTitle,
    qcState,
    typeText: wanted.map(({ name }) => name),
    sourceText: wantedSources.map(({ name }) => name),
    filter: {
      inspectionTypes,
      qcState: isWanted('inspection', 'acceptance') ? qcState : [],
      practiceQcStates: isWanted('practice') ? qcState : [],
      sources: wantedSources.map(({ value }) => value),
    },
  };
};
