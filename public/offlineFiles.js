// Answers the addresses below "/offline/" with the files that the client keeps in this browser.
const prefix = '/offline/';

self.addEventListener('install', (event) => {
  self.skipWaiting();
  // Every other request passes by without waking this worker, in browsers that know how.
  const others = { condition: { not: { urlPattern: { pathname: `${prefix}*` } } }, source: 'network' };
  event.waitUntil(Promise.resolve(event.addRoutes?.(others)).catch((error) => console.warn(error)));
});
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (origin === self.location.origin && pathname.startsWith(prefix))
    event.respondWith(answer(event.request, pathname));
});

const find = async (names) => {
  const name = names.pop();
  let folder = await navigator.storage.getDirectory();
  for (const one of names) folder = await folder.getDirectoryHandle(one);
  return (await folder.getFileHandle(name)).getFile();
};

// Pages of an unpacked package run as the client's own. A page that stands by itself may be anything that somebody sent.
const isForeign = (path, type) =>
  /html|xml/.test(type) && !/\/(offlineFiles|bimModel|CommonStoreData\/[^/]+)\/[^/]+\/./.test(path);

const types = { js: 'text/javascript', mjs: 'text/javascript', json: 'application/json', wasm: 'application/wasm' };

const headersOf = (file, path) => {
  const type = file.type || types[file.name.split('.').pop()] || 'application/octet-stream';
  return {
    'Content-Type': type.startsWith('text/') ? `${type}; charset=utf-8` : type,
    'Cache-Control': 'no-cache',
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
    ...(isForeign(path, type) && { 'Content-Security-Policy': 'sandbox' }),
  };
};

// Players ask for parts of a video.
const partOf = (request, size) => {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('Range') ?? '') ?? [];
  if (!from && !to) return undefined;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start <= end ? { start, end } : undefined;
};

async function answer(request, pathname) {
  const path = decodeURIComponent(pathname.slice(prefix.length - 1));
  const names = path.split('/').filter(Boolean);
  if (path.endsWith('/')) names.push('index.html');
  let file;
  try {
    file = await find(names);
  } catch (error) {
    return new Response(`${path}: ${error.name}`, { status: 404, headers: { 'Content-Type': 'text/plain' } });
  }
  const headers = headersOf(file, path);
  const part = partOf(request, file.size);
  if (!part) return new Response(file, { headers });
  headers['Content-Range'] = `bytes ${part.start}-${part.end}/${file.size}`;
  return new Response(file.slice(part.start, part.end + 1), { status: 206, headers });
}
