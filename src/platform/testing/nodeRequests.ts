/** Node's own request functions. React Native's start-up code, which Jest runs too, replaces them. */
const original = <T>(name: string): T | undefined => Reflect.get(globalThis, `original${name}`);

class NodeFormData {
  readonly parts: { name: string; value: string | Blob; fileName?: string }[] = [];

  /**
   * A `Blob` without a name is called "blob". A text gets no file name, and by that `encode` tells
   * fields from files.
   */
  append(name: string, value: string | Blob, fileName = value instanceof Blob ? 'blob' : undefined) {
    this.parts.push({ name, value, fileName });
  }

  /**
   * With the boundary "form0.5", each part begins with "--form0.5" and the body ends with
   * "--form0.5--". Blobs go in as they are, so their bytes are not converted to text.
   */
  encode(boundary: string): Blob {
    const pieces = this.parts.flatMap(({ name, value, fileName }) => [
      `--${boundary}\r\nContent-Disposition: form-data; name="${name}"`,
      fileName === undefined
        ? '\r\n\r\n'
        : `; filename="${fileName}"\r\nContent-Type: application/octet-stream\r\n\r\n`,
      value,
      '\r\n',
    ]);
    return new Blob([...pieces, `--${boundary}--\r\n`]);
  }
}

const nodeFetch = original<typeof fetch>('fetch') ?? fetch;

/**
 * Node's `fetch` does not know this form class, so forms are encoded here, and other bodies pass
 * unchanged.
 */
const fetchWithForms: typeof fetch = (input, init) => {
  const body: unknown = init?.body;
  if (!(body instanceof NodeFormData)) return nodeFetch(input, init);
  const boundary = `form${Math.random()}`;
  // The header must name the same boundary as the body. The caller's headers have to be a plain
  // object, as spreading a `Headers` instance copies none of its entries.
  const headers = { ...(init?.headers as object), 'Content-Type': `multipart/form-data; boundary=${boundary}` };
  return nodeFetch(input, { ...init, headers, body: body.encode(boundary) });
};

export const nodeGlobals = {
  fetch: fetchWithForms,
  FormData: NodeFormData,
  structuredClone: original<typeof structuredClone>('structuredClone') ?? structuredClone,
};
