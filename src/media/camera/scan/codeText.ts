type Fields = Record<string, string>;

/** The path and the fields of a code's text, without decoding. Everything after a second question mark is ignored. */
export function readCodeText(text: string): { path: string; fields: Fields } {
  const [path = '', query] = text.split('?');
  const fields: Fields = {};
  if (!path) return { path, fields };
  for (const piece of query?.split('&') ?? []) {
    const [name, value] = piece.split('=');
    if (name && value) fields[name] = value;
  }
  return { path, fields };
}

export const getParamFromUrl = (text: string): Fields => readCodeText(text).fields;

/** The fields of an address, and the last part of its path in lower case. @public */
export function parseRuleUrl(text: string): { params: Fields; keyPath: string } {
  const [path = '', query = ''] = text.split('?');
  // `readCodeText` needs a path before the fields, so put one there.
  const { fields } = readCodeText(`/?${query}`);
  return { params: fields, keyPath: `/${path.split('/').at(-1)?.toLowerCase()}` };
}
