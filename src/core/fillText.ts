export type TextValues = Record<string, string | number>;

/** Fills names and numbers into the "{{placeholders}}" of a text. */
export const fillText = (text: string, values: TextValues): string =>
  text.replace(/\{\{\s*(\w+)\s*\}\}/g, (placeholder, name: string) => String(values[name] ?? placeholder));
