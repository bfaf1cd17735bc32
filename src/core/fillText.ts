export type TextValues = Record<string, string | number>;

/** Puts names and numbers into a text, at their "{{places}}". */
export const fillText = (text: string, values: TextValues): string =>
  text.replace(/\{\{\s*(\w+)\s*\}\}/g, (placeholder, name: string) => String(values[name] ?? placeholder));
