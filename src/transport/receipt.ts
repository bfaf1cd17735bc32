import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { RequestError, refusalText } from './RequestError';

/**
 * What proves that the server has made a change. A new record needs an `id`, or the field that its service sends
 * instead. `answer` requires a reply that is not empty, and `success` any reply that is not a refusal. With `verdict`
 * the caller checks the reply itself. Stored with queued forms.
 */
export type Proof = 'id' | 'inspectionFormIsClosed' | 'operateCount' | 'answer' | 'success' | 'verdict';

type Answer = Record<string, unknown>;

/** Returns nothing if the text is not a complete reply of the server, for example a proxy's page. */
const read = (text: string): { answer: unknown } | undefined => {
  const trimmed = text.trim();
  try {
    return { answer: trimmed ? JSON.parse(trimmed) : undefined };
  } catch {
    // Some services send "ok" without quotes.
    return /^\w+$/.test(trimmed) ? { answer: undefined } : undefined;
  }
};

/** Some services wrap the stored record in an envelope or a list. */
const memberIn = (answer: unknown, name: string): unknown => {
  if (Array.isArray(answer)) return memberIn(answer[0], name);
  // A single number or key is the id itself.
  if (Object(answer) !== answer) return name === 'id' && /[1-9]/.test(String(answer)) ? answer : undefined;
  const { [name]: value, data } = answer as Answer;
  return value ?? (data === undefined ? undefined : memberIn(data, name));
};

/** Returns the id that the server has assigned to a new record. */
export const idIn = (answer: unknown): Id | undefined => memberIn(answer, 'id') as Id | undefined;

/** Services may refuse with status 200. In a record `code` is its number, in an envelope it is the result. */
const refuses = (answer: unknown): boolean => {
  const { id, success, error, status, code }: Answer = Object(answer);
  const verdict = id ? undefined : code;
  return (
    answer === false ||
    success === false ||
    !!error ||
    Number(status) >= 400 ||
    (verdict !== 'success' && ![0, 200].includes(Number(verdict ?? 0)))
  );
};

const envelope = /^(code|message|msg|success|error|status|timestamp|path|data)$/;

/** Whether the reply is an envelope without data. A `code` alone may be the requested data. */
const hasNoData = (answer: object): boolean =>
  Object.keys(answer).join() !== 'code' &&
  Object.entries(answer).every(([name, value]) => envelope.test(name) && (name !== 'data' || value === null));

/** Whether the reply to a read is a refusal with status 200. */
export const isRefusal = (answer: unknown): boolean =>
  typeof answer === 'object' && !!answer && !Array.isArray(answer) && hasNoData(answer) && refuses(answer);

/** Throws if a read was refused with status 200, so that the refusal is neither shown nor stored as data. */
export const checkAnswer = (answer: unknown, text: string): void => {
  if (isRefusal(answer)) throw new RequestError(refusalText(text) || t('加载失败'), { body: text });
};

const proves = (answer: unknown, proof: Proof): boolean => {
  if (proof === 'success') return true;
  return proof === 'answer' ? Boolean(answer) : memberIn(answer, proof) !== undefined;
};

/**
 * Throws unless the reply proves that the server has made the change. After a refusal with status 200 the form stays
 * open and can be sent again with the same key. An incomplete reply or a proxy's page counts as no reply, so the form
 * may be queued.
 */
export const checkReceipt = (text: string, proof: Proof = 'success'): void => {
  if (proof === 'verdict') return;
  const parsed = read(text);
  if (parsed && !refuses(parsed.answer) && proves(parsed.answer, proof)) return;
  throw new RequestError(refusalText(text) || t('提交失败'), { body: parsed && text });
};
