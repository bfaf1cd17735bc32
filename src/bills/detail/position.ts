import { logError } from '#/core/log';

/** Bills hold positions as JSON texts; an unreadable one counts as none. */
export const readPosition = (text?: string): unknown => {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch (error) {
    logError('position of a bill', error);
    return undefined;
  }
};
