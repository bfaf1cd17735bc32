/*
 * Table columns and a filter for temperature readings, shared by record types of different shape.
 * The caller supplies a function that turns its record into a common reading, and the columns work
 * only with that.
 */
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import type { Column } from '#/widgets/lists/RecordTable';
import { all, oneOf } from '../base/filters';

/** The measured temperature of a person, on site or at the gate. */
interface Reading {
  name?: string;
  /**
   * Already formatted by the caller, since the column prints it unchanged.
   */
  day: string;
  place?: string;
  temperature?: string;
  /** The server regards the temperature as fever. */
  alert?: boolean;
}

/**
 * Colours temperature and symptom alike, so a fever stands out in both cells. Other readings get
 * no colour of their own.
 */
const tint = ({ alert }: Reading) => (alert ? stateTag.act.text : undefined);

/**
 * The columns are written once for Reading and then adapted to the caller's type, so a new kind of
 * record needs only its own read function.
 */
export const readingColumns = <T>(read: (record: T) => Reading): Column<T>[] =>
  (
    [
      { title: t('姓名'), share: 2, text: ({ name }) => name },
      { title: t('测量时间'), share: 3, text: ({ day }) => day },
      { title: t('测量地点'), share: 3, text: ({ place }) => place },
      { title: t('体温'), share: 2, text: ({ temperature }) => temperature, color: tint },
      { title: t('症状'), share: 2, text: ({ alert }) => (alert ? t('发热') : t('无异常')), color: tint },
    ] as Column<Reading>[]
  ).map(({ text, color, ...column }) => ({
    ...column,
    // The record is converted anew for every cell, so read should be cheap and free of side
    // effects.
    text: (record: T) => text(read(record)),
    // Columns without a colour function yield undefined here.
    color: (record: T) => color?.(read(record)),
  }));

export const byTemperature = () =>
  oneOf({
    title: t('体温'),
    keys: ['alert'],
    // Normal readings are requested with an explicit false, which is a different query from
    // leaving alert out.
    choices: () => [
      all(),
      { text: t('体温正常'), values: { alert: false } },
      { text: t('体温异常'), values: { alert: true } },
    ],
  });
