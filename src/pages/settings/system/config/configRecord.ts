/*
 * Converts between records and the JSON text that users edit, and reports failures.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { serverMessage } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';

export type ConfigRecord = Record<string, unknown>;

/**
 * Keeps the order of the keys, so records with equal values in another order give different texts.
 */
export const toText = (record: object): string => JSON.stringify(record, null, 4);

/** Undefined if the text contains no record. */
export const parseRecord = (text: string): ConfigRecord | undefined => {
  try {
    const record: unknown = JSON.parse(text);
    // Arrays and null also have the type `object`, so each needs its own test.
    return record && typeof record === 'object' && !Array.isArray(record) ? { ...record } : undefined;
  } catch {
    return undefined;
  }
};

/** Tells the user what has failed, and why. */
export const showConfigFailure = (text: string) => (error: unknown) => {
  logError(text, error);
  Toast.info(`${t(text)}, ${serverMessage(error, error instanceof Error ? error.message : String(error))}`);
};
