import { logError } from '#/core/log';

/** Bills store positions as JSON text. If it cannot be read, the bill has none. */
export const readPosition = (text?: string): unknown => {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch (error) {
    logError('position of a bill', error);
    return undefined;
  }
};
