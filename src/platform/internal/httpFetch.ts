import { answerOf, limitsOf } from './httpBody';
import { type HttpAnswer, type HttpRequest, NoAnswer } from './httpTypes';

/** Returns the response's head at once and its body as a stream. The timeout applies until the body has been read. */
export const openByFetch = async (request: HttpRequest) => {
  if (request.signal?.aborted) throw new NoAnswer('cancelled');
  const stopper = new AbortController();
  let reason = new NoAnswer('network');
  const limits = limitsOf(request, (why) => {
    reason = why;
    stopper.abort();
  });
  /** Waits for a step of the exchange and turns every failure into the one error that callers know. */
  const answered = async <T>(waiting: Promise<T>): Promise<T> => {
    try {
      return await waiting;
    } catch (error) {
      limits.end();
      reason.cause = error;
      throw reason;
    }
  };
  const response = await answered(
    fetch(request.url, {
      method: request.method ?? 'GET',
      headers: request.headers,
      body: request.body,
      credentials: request.credentials ?? 'omit',
      cache: 'no-store',
      signal: stopper.signal,
    }),
  );
  limits.alive();
  const headers = Object.fromEntries(response.headers);
  /** Compressed responses state their compressed length, which does not match the bytes that are read. */
  const total = headers['content-encoding'] ? 0 : Number(headers['content-length'] ?? 0);
  const stop = () => {
    limits.end();
    stopper.abort();
  };
  const read = async (take: (bytes: Uint8Array<ArrayBuffer>) => Promise<void> | void): Promise<number> => {
    const reader = response.body?.getReader();
    let done = 0;
    try {
      for (;;) {
        const part = reader && (await answered(reader.read()));
        if (!part || part.done) return done;
        limits.alive();
        done += part.value.length;
        await take(part.value);
        request.onProgress?.(done, total);
      }
    } catch (error) {
      stop();
      throw error;
    } finally {
      limits.end();
    }
  };
  return { head: { status: response.status, headers, url: response.url || request.url }, total, read, stop };
};

export const sendByFetch = async (request: HttpRequest): Promise<HttpAnswer> => {
  const { head, read } = await openByFetch(request);
  const parts: Uint8Array<ArrayBuffer>[] = [];
  await read((bytes) => void parts.push(bytes));
  return answerOf(head, new Blob(parts, { type: head.headers['content-type'] }));
};
