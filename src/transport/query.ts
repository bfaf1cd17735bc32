export type QueryValue = string | number | boolean | null | undefined | readonly (string | number)[];
export type QueryValues = Record<string, QueryValue>;

/** Encoded for any place in an address; lists keep their commas, which servers and stored copies expect plain. */
export const encodeText = (value: Exclude<QueryValue, null | undefined>): string =>
  encodeURIComponent(String(value)).replaceAll('%2C', ',');

/** One name=value text for each value that is set. */
export const queryPairs = (values: QueryValues): string[] =>
  Object.entries(values).flatMap(([name, value]) =>
    name && value !== null && value !== undefined ? [`${encodeText(name)}=${encodeText(value)}`] : [],
  );

/** Query text without "?". */
export const query = (values: QueryValues): string => queryPairs(values).join('&');
