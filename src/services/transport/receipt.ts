import { t } from '#/core/i18n';
import { RequestError, refusalText } from './RequestError';

/**
 * What proves that the server has a form: for a new record the `id` in the answer, for a change any `answer` that does
 * not refuse it, for a deletion the `success` of the request, to which servers say nothing. Kept with a queued form.
 */
export type Proof = 'id' | 'answer' | 'success';

type Answer = Record<string, unknown>;

/** Nothing when the text is no answer of the server, but half a text or the page of a proxy. */
const read = (text: string): { answer: unknown } | undefined => {
  try {
    return { answer: JSON.parse(text) };
  } catch {
    return undefined;
  }
};

/** Some services put what they have stored into an envelope. */
const namesRecord = (answer: unknown): boolean => {
  const { id, data }: Answer = Object(answer);
  return Boolean(id ?? Object(data).id);
};

/** Servers refuse with status 200, too. The `code` of a record is its number, that of an envelope its verdict. */
const refuses = (answer: unknown): boolean => {
  const { success, error, status, code }: Answer = Object(answer);
  const verdict = namesRecord(answer) ? undefined : code;
  return success === false || !!error || Number(status) >= 400 || ![0, 200].includes(Number(verdict ?? 0));
};

const proves: Record<Proof, (answer: unknown) => boolean> = {
  id: namesRecord,
  answer: Boolean,
  success: (answer) => answer !== false,
};

/**
 * A submitted form counts as stored only when the server says so. Nothing, half a text or the page of a proxy is no
 * receipt: the form stays with the user, and goes out again under the same key.
 */
export const checkReceipt = (text: string, proof: Proof = 'answer'): void => {
  const said = read(proof === 'success' ? text.trim() || 'null' : text);
  if (said && !refuses(said.answer) && proves[proof](said.answer)) return;
  throw new RequestError(refusalText(text) || t('提交失败'), { body: text });
};
