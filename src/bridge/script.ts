const functionName = /^[\p{L}_$][\p{L}\p{N}_$]*(\.[\p{L}_$][\p{L}\p{N}_$]*)*$/u;

/** Texts of servers and pages become values here, never script: whatever goes into a page passes this writer. */
const inScript = (value: unknown): string => JSON.stringify(value) ?? 'undefined';

/** The script that calls a global function of the page, if the page has it. Nothing else passes for a function's name. */
export const callOf = (name: string, ...args: unknown[]): string => {
  if (!functionName.test(name)) return '';
  return `if (typeof ${name} === 'function') ${name}(${args.map(inScript).join(', ')});`;
};

/** Lets a function of the page decide whether the user leaves; a page that cannot does not hold him. */
export const askToLeave = (name: string): string =>
  functionName.test(name) ? `try { ${name}(); } catch (error) { window.callMessage('goBack', {}); }` : '';

/** The value in a text that may be JSON; any other text is its own value. */
export const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
};

/** An error with all of its own members: its message and stack would else be missing in JSON. */
export const errorRecord = (error: unknown, more: object = {}): object =>
  error instanceof Error
    ? {
        ...Object.fromEntries(Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)])),
        ...more,
      }
    : { message: String(error), ...more };
