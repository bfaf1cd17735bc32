import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { RequestError, refusalText } from './RequestError';

/**
 * What proves that the server has made a change: for a new record its `id`, or the member of the answer that its service
 * names in place of one; an `answer` where somebody reads it; else the `success` of the request, to which many services
 * have nothing to say. With `verdict` the caller reads how it went by himself. Kept with a queued form.
 */
export type Proof = 'id' | 'inspectionFormIsClosed' | 'operateCount' | 'answer' | 'success' | 'verdict';

type Answer = Record<string, unknown>;

/** Nothing when the text is no answer of the server, but half a text or the page of a proxy. */
const read = (text: string): { answer: unknown } | undefined => {
  const said = text.trim();
  try {
    return { answer: said ? JSON.parse(said) : undefined };
  } catch {
    // Some services say "ok" without quotes.
    return /^\w+$/.test(said) ? { answer: undefined } : undefined;
  }
};

/** Some services put what they have stored into an envelope, or into a list. */
const memberIn = (answer: unknown, name: string): unknown => {
  if (Array.isArray(answer)) return memberIn(answer[0], name);
  // A bare number or key is the id itself.
  if (Object(answer) !== answer) return name === 'id' && /[1-9]/.test(String(answer)) ? answer : undefined;
  const { [name]: value, data } = answer as Answer;
  return value ?? (data === undefined ? undefined : memberIn(data, name));
};

/** By which id the server knows the record that it has just made. */
export const idIn = (answer: unknown): Id | undefined => memberIn(answer, 'id') as Id | undefined;

/** Servers refuse with status 200, too. The `code` of a record is its number, that of an envelope its verdict. */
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

/** Nothing but a verdict. A code alone may be what was asked for. */
const isBare = (answer: object): boolean =>
  Object.keys(answer).join() !== 'code' &&
  Object.entries(answer).every(([name, value]) => envelope.test(name) && (name !== 'data' || value === null));

/** A question that is refused with status 200 has no answer: nobody may show one, or keep it for a day without a network. */
export const checkAnswer = (answer: unknown, text: string): void => {
  if (typeof answer !== 'object' || !answer || Array.isArray(answer) || !isBare(answer) || !refuses(answer)) return;
  throw new RequestError(refusalText(text) || t('加载失败'), { body: text });
};

const proves = (answer: unknown, proof: Proof): boolean => {
  if (proof === 'success') return true;
  return proof === 'answer' ? Boolean(answer) : memberIn(answer, proof) !== undefined;
};

/**
 * A change counts as made only when the server says so, whoever asks for it. A refusal with status 200 is no receipt: a
 * form stays with the user then, and goes out again under the same key. Half a text or the page of a proxy is not even an
 * answer: such a form may wait for one.
 */
export const checkReceipt = (text: string, proof: Proof = 'success'): void => {
  if (proof === 'verdict') return;
  const said = read(text);
  if (said && !refuses(said.answer) && proves(said.answer, proof)) return;
  throw new RequestError(refusalText(text) || t('提交失败'), { body: said && text });
};
