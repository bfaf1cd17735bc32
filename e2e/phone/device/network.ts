// React Native's own XMLHttpRequest, FormData, Blob and FileReader run here. Only the native side below them is
// replaced. It refuses the same requests as Android's networking module.
import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { type ClientRequest, request } from 'node:http';
import { unprotected } from './protection';

/**
 * A slice of a buffer stored in `blobs`. Offset and size count bytes, not characters.
 */
interface BlobData {
  blobId: string;
  offset: number;
  size: number;
  type: string;
}

type Headers = [name: string, value: string][];

interface Part {
  string?: string;
  uri?: string;
  headers: Headers | Record<string, string>;
}

interface Body {
  string?: string;
  base64?: string;
  uri?: string;
  blob?: BlobData;
  formData?: Part[];
}

/**
 * The common form into which both platforms' `sendRequest` bring their arguments before `start`.
 */
interface Call {
  method: string;
  url: string;
  headers: Headers;
  data?: Body;
  responseType: 'text' | 'blob' | 'base64';
}

interface Options {
  platform: 'android' | 'ios';
  /** The file on this machine for an address of the phone. */
  real: (uri: string) => string;
  emit: (event: string, payload: unknown[]) => void;
  /** After its end, the client sends nothing. */
  isOpen: () => boolean;
  /** Without a network, every request fails. */
  hasNetwork: () => boolean;
  /** Called for every file that the phone uploads. */
  onFile: (content: string) => void;
}

export const makeNetwork = ({ platform, real, emit, isOpen, hasNetwork, onFile }: Options) => {
  const blobs = new Map<string, Buffer>();
  // Holds the requests that were sent and are not yet settled. Whoever deletes the entry first, be
  // it the end of the answer, an error or an abort, settles the request.
  const running = new Map<number, ClientRequest>();
  const isAndroid = platform === 'android';
  const keep = (bytes: Buffer, type = ''): BlobData => {
    const blobId = randomUUID();
    blobs.set(blobId, bytes);
    return { blobId, offset: 0, size: bytes.length, type };
  };
  // The slice shares memory with the stored buffer. An id that is unknown or already released
  // throws; inside `pack`, that turns into a failed request.
  const bytesOf = ({ blobId, offset, size }: BlobData) => blobs.get(blobId)!.subarray(offset, offset + size);
  // `onFile` gets the content as text, but the bytes that are sent stay unchanged.
  const readOut = (uri: string) => {
    const content = readFileSync(real(uri));
    onFile(content.toString('utf8'));
    return content;
  };

  // With boundary `b`, a part with the header `a: 1` and the string `hi` becomes `--b`, `a: 1`, an
  // empty line and `hi`, each ended by CRLF. After the last part, `--b--` closes the body.
  const multipart = (parts: Part[], boundary: string) => {
    const pieces = parts.flatMap(({ headers, uri, string }) => {
      const entries = Array.isArray(headers) ? headers : Object.entries(headers);
      if (string === undefined && !uri) throw new Error('Unrecognized FormData part.');
      // Applies to parts that are files; text parts pass without a type. The header's name may
      // have any case.
      if (isAndroid && uri && !entries.some(([name]) => name.toLowerCase() === 'content-type'))
        throw new Error('Binary FormData part needs a content-type header.');
      const head = entries.map(([name, value]) => `${name}: ${value}\r\n`).join('');
      const content = uri ? readOut(uri) : Buffer.from(string ?? '');
      return [Buffer.from(`--${boundary}\r\n${head}\r\n`), content, Buffer.from('\r\n')];
    });
    return Buffer.concat([...pieces, Buffer.from(`--${boundary}--\r\n`)]);
  };

  // Changes `headers` in place, and the caller sends that same object. Form data comes first, then
  // a blob, then an address, a string and base64. Undefined means that the request has no body.
  const pack = (data: Body, headers: Record<string, string>): Buffer | undefined => {
    const { string, base64, uri, blob, formData } = data;
    if (formData) {
      const type = headers['content-type'] ?? 'multipart/form-data';
      if (!type.startsWith('multipart/')) throw new Error(`multipart != ${type}`);
      const boundary = randomUUID();
      // The server can split the parts only if it learns the boundary that `multipart` writes
      // between them.
      headers['content-type'] = `${type}; boundary=${boundary}`;
      return multipart(formData, boundary);
    }
    if (blob) return bytesOf(blob);
    // An empty string still counts as a body, so it needs a content type like any other.
    if (string === undefined && base64 === undefined && !uri) return undefined;
    if (!headers['content-type']) {
      if (isAndroid) throw new Error('Payload is set but no content-type header specified');
      headers['content-type'] = 'application/octet-stream';
    }
    // `string` wins over `base64` if both are set, and the encoding follows the same choice.
    return uri ? readOut(uri) : Buffer.from(string ?? base64 ?? '', string === undefined ? 'base64' : 'utf8');
  };

  const start = (id: number, { method, url, headers, data, responseType }: Call) => {
    // Returns without any event, so a request made after the client's end is never reported as
    // completed.
    if (!isOpen()) return;
    const fail = (message: string) => emit('didCompleteNetworkResponse', [id, message, false]);
    // Any non-empty value of `android_OPENS_PLAIN` or `ios_OPENS_PLAIN` permits addresses without
    // HTTPS on that platform.
    const mayOpen = url.startsWith('https:') || process.env[`${platform}_OPENS_PLAIN`];
    if (!hasNetwork() || !mayOpen) {
      // Deferred, so the failure arrives after `sendRequest` has returned, as it would from a real
      // network.
      setImmediate(() => fail(mayOpen ? 'Unable to resolve host' : 'The project opens protected addresses only'));
      return;
    }
    // Lower-case names let `pack` find the content type under one key. Of several headers with the
    // same name, the last one stays.
    const sent = Object.fromEntries(headers.map(([name, value]) => [name.toLowerCase(), String(value)]));
    let body: Buffer | undefined;
    try {
      // A body given with GET or HEAD is dropped, not refused.
      if (data && !/^(get|head)$/i.test(method)) body = pack(data, sent);
    } catch (error) {
      console.error(`The phone refuses ${method} ${url.split('?')[0]}`, error);
      setImmediate(() => fail((error as Error).message));
      return;
    }
    // Comes after `pack` and counts bytes: 'é' in UTF-8 adds two. An empty buffer is truthy and
    // gives '0'.
    if (body) sent['content-length'] = String(body.length);
    const [address, protection] = unprotected(url);
    // `agent: false` gives each request its own connection, so none is kept for reuse. The
    // protection header comes last and replaces one of the same name.
    const call = request(address, { method, headers: { ...sent, ...protection }, agent: false }, (answer) => {
      const parts: Buffer[] = [];
      answer.on('data', (part) => parts.push(part));
      answer.on('end', () => {
        running.delete(id);
        const bytes = Buffer.concat(parts);
        const answered = Object.fromEntries(
          Object.entries(answer.headers).map(([name, value]) => [name, String(value)]),
        );
        // The events go out in a fixed order: sent, response, data, completed. The upload is
        // reported once, as complete.
        if (body) emit('didSendNetworkData', [id, body.length, body.length]);
        emit('didReceiveNetworkResponse', [id, answer.statusCode, answered, url]);
        // For a blob, the bytes stay on this side and only their description is emitted. Otherwise
        // the content itself travels as text or base64.
        const content =
          responseType === 'blob'
            ? keep(bytes, answered['content-type'])
            : bytes.toString(responseType === 'base64' ? 'base64' : 'utf8');
        emit('didReceiveNetworkData', [id, content]);
        emit('didCompleteNetworkResponse', [id, null, false]);
      });
    });
    running.set(id, call);
    // `abort` has already deleted the entry, so the error caused by destroying the request is not
    // reported as a failure.
    call.on('error', (error) => running.delete(id) && fail(error.message));
    call.end(body);
  };

  // The entry must go before `destroy`, or the error handler would report the abort as a failed
  // request. An unknown id does nothing.
  const abort = (id: number) => {
    const call = running.get(id);
    running.delete(id);
    call?.destroy();
  };
  const end = () => {
    // Iterates over a copy of the ids, because `abort` deletes from the map.
    for (const id of [...running.keys()]) abort(id);
  };

  // Used on iOS alone. On Android the caller chooses the ids.
  let lastId = 0;
  const modules = {
    Networking: {
      sendRequest: isAndroid
        ? (method: string, url: string, id: number, headers: Headers, data: Body, responseType: Call['responseType']) =>
            start(id, { method, url, headers, data, responseType })
        : (call: Omit<Call, 'headers'> & { headers: Record<string, string> }, answer: (id: number) => void) => {
            lastId += 1;
            const id = lastId;
            // The caller must know the id before any event that carries it.
            answer(id);
            start(id, { ...call, headers: Object.entries(call.headers) });
          },
      abortRequest: abort,
      clearCookies: (done: (any: boolean) => void) => done(true),
      addListener: () => undefined,
      removeListeners: () => undefined,
    },
    BlobModule: {
      getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'com.example.site.blobs' }),
      addNetworkingHandler: () => undefined,
      createFromParts: (parts: { type: string; data: string & BlobData }[], blobId: string) => {
        // `data` is either a blob's description or plain text, as `type` tells. `concat` copies
        // the bytes, so the new blob survives the release of its sources.
        const pieces = parts.map(({ type, data }) => (type === 'blob' ? bytesOf(data) : Buffer.from(data)));
        blobs.set(blobId, Buffer.concat(pieces));
      },
      release: (id: string) => void blobs.delete(id),
    },
    FileReaderModule: {
      readAsText: async (blob: BlobData) => bytesOf(blob).toString('utf8'),
      readAsDataURL: async (blob: BlobData) =>
        `data:${blob.type || 'application/octet-stream'};base64,${bytesOf(blob).toString('base64')}`,
    },
  };
  return { modules, end };
};
