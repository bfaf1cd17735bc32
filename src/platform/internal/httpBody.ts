import { fromUint8Array } from 'js-base64';
import { type HttpAnswer, type HttpRequest, NoAnswer } from './httpTypes';

/** On phones a Blob has no `text` and `arrayBuffer` functions. */
const readWith = (method: 'readAsText' | 'readAsDataURL', blob: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader[method](blob);
  });

const textOf = (blob: Blob): Promise<string> =>
  typeof blob.text === 'function' ? blob.text() : readWith('readAsText', blob);

const base64Of = async (blob: Blob): Promise<string> => {
  if (typeof blob.arrayBuffer === 'function') return fromUint8Array(new Uint8Array(await blob.arrayBuffer()));
  const address = await readWith('readAsDataURL', blob);
  return address.slice(address.indexOf(',') + 1);
};

export const answerOf = (
  answer: Pick<HttpAnswer, 'status' | 'headers' | 'url'>,
  /** Null if the response has no body. */
  body: Blob | null,
): HttpAnswer => ({
  ...answer,
  text: async () => (body ? textOf(body) : ''),
  json: async () => JSON.parse(body ? await textOf(body) : ''),
  base64: async () => (body ? base64Of(body) : ''),
  blob: async () => body ?? new Blob([]),
});

/** A timer this late means that the device was busy: a response may be waiting, so allow this much time to read it. */
const LATE = 500;

/** Applies the timeout and the cancel signal to a request. `stop` is called once, when either ends it. */
export const limitsOf = ({ timeout, signal }: HttpRequest, stop: (reason: NoAnswer) => void) => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => stop(new NoAnswer('cancelled'));
  const end = () => stop(new NoAnswer('timeout'));
  const wait = (time: number) => {
    const due = performance.now() + time;
    timer = setTimeout(() => {
      if (performance.now() > due + LATE) timer = setTimeout(end, LATE);
      else end();
    }, time);
  };
  const alive = () => {
    clearTimeout(timer);
    if (timeout) wait(timeout);
  };
  signal?.addEventListener('abort', cancel);
  alive();
  return {
    /** Data has arrived or gone out, so restart the timeout. */
    alive,
    end: () => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', cancel);
    },
  };
};
