const functionName = /^[\p{L}_$][\p{L}\p{N}_$]*(\.[\p{L}_$][\p{L}\p{N}_$]*)*$/u;

/** Writes data from servers and pages into a script as values, so that it can never run as code. */
const inScript = (value: unknown): string => JSON.stringify(value) ?? 'undefined';

/**
 * A script that calls a global function of the page, if the page has it. Returns an empty script for an invalid
 * function name.
 */
export const callOf = (name: string, ...args: unknown[]): string => {
  if (!functionName.test(name)) return '';
  return `if (typeof ${name} === 'function') ${name}(${args.map(inScript).join(', ')});`;
};

/** Lets a function of the page decide whether the user may leave. If the function fails, the user leaves. */
export const askToLeave = (name: string): string =>
  functionName.test(name) ? `try { ${name}(); } catch (error) { window.callMessage('goBack', {}); }` : '';

/** Parses a text as JSON. Returns any other text unchanged. */
export const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
};

/** An error as a record with all of its members. JSON would otherwise omit the message and stack. */
export const errorRecord = (error: unknown, more: object = {}): object =>
  error instanceof Error
    ? {
        ...Object.fromEntries(Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)])),
        ...more,
      }
    : { message: String(error), ...more };
