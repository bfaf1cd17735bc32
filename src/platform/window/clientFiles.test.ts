// Runs the browser's file loading against an in-memory cache and a scripted fetch. Three faulty
// releases must each be rejected and leave the cache as it was. A whole release is then loaded
// twice, first adding its script and then dropping the old one. All steps share one cache map, so
// their order matters.
jest.mock('../internal/serviceWorker', () => ({ startWorker: async () => undefined }));

const old = '/_expo/static/js/web/index-1.js';
const script = '/_expo/static/js/web/index-2.js';
const page = (name: string) => [`<script src="${name}" defer></script>`, 'text/html'];
const kept = new Map<string, Response>();
const cache = {
  keys: async () => [...kept.keys()].map((path) => ({ url: location.origin + path })),
  put: async (path: string, answer: Response) => kept.set(path, answer),
  delete: async ({ url }: Request) => kept.delete(url.slice(location.origin.length)),
};

test('a release is kept once all its files are there, and never with pages in place of files', async () => {
  Object.assign(globalThis, { __DEV__: false, location: { origin: 'https://site.example' } });
  Object.assign(globalThis, { caches: { open: async () => cache } });
  Object.defineProperty(globalThis, 'navigator', { value: { serviceWorker: {} } });
  const whole = {
    '/': page(script),
    '/clientFiles.json': [`["${script}"]`, 'application/json'],
    [script]: ['2', 'text/javascript'],
  };
  const answerWith = (files: Record<string, string[]>) => {
    globalThis.fetch = async (path) => {
      const [body, type = ''] = files[String(path)] ?? [];
      return new Response(body, { status: body ? 200 : 502, headers: { 'Content-Type': type } });
    };
  };
  const start = () => {
    // A fresh module has no remembered promise, so the second successful start fetches again
    // instead of returning the first result.
    jest.resetModules();
    return (require('./clientFiles.web') as typeof import('./clientFiles.web')).fetchClientFiles();
  };
  kept.set('/', new Response('1')).set(old, new Response('1'));
  // In turn, the script answers 502, the script arrives as an HTML page, and the start page names
  // a script that the list lacks.
  for (const fault of [{ [script]: [] }, { [script]: page(script) }, { '/': page(old) }]) {
    answerWith({ ...whole, ...fault });
    await expect(start()).rejects.toThrow();
    expect([...kept.keys()]).toEqual(['/', old]);
  }
  answerWith(whole);
  await start();
  expect(await kept.get('/')?.text()).toContain(script);
  // The client that runs may be of the release before, and open more of its pages.
  expect([...kept.keys()]).toEqual(['/', old, script]);
  // Nothing is missing this time, so files outside the list are deleted.
  await start();
  expect([...kept.keys()]).toEqual(['/', script]);
});
