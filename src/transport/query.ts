export type QueryValue = string | number | boolean | null | undefined | readonly (string | number)[];
export type QueryValues = Record<string, QueryValue>;

/** Encodes a value for a URL. Commas of lists stay as they are, because servers and stored copies expect them. */
export const encodeText = (value: Exclude<QueryValue, null | undefined>): string =>
  encodeURIComponent(String(value)).replaceAll('%2C', ',');

/** Returns a text "name=value" for each value that is set. */
export const queryPairs = (values: QueryValues): string[] =>
  Object.entries(values).flatMap(([name, value]) =>
    name && value !== null && value !== undefined ? [`${encodeText(name)}=${encodeText(value)}`] : [],
  );

/** Returns the query without "?". */
export const query = (values: QueryValues): string => queryPairs(values).join('&');
