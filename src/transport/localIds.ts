/** Prefix of ids in a form that stand for files on this device. 32 hexadecimal digits follow. */
export const localIdPrefix = 'local-';

/** Prefix of ids that stand for steps of a record that this device does not have. */
export const unseenPrefix = 'unseen:';

/** Returns the ids in a text that stand for files on this device. */
export const localIdsIn = (text: string): string[] => [...new Set(text.match(/local-[0-9a-f]{32}/g))];
