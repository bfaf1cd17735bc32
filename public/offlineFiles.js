// Answers the addresses below "/offline/" with the files that the client keeps in this browser. The client's own code and
// icons come from the copies of `fetchClientFiles`, its start page only if the server does not answer.
const prefix = '/offline/';
const startPage = '/';
const clientFolders = ['/_expo/', '/icons/'];

const at = (...pathnames) => ({ or: pathnames.map((pathname) => ({ urlPattern: { pathname } })) });

self.addEventListener('install', (event) => {
  self.skipWaiting();
  // In browsers that know how, only "/offline/" and the start page wake this worker.
  const routes = [
    { condition: at(...clientFolders.map((folder) => `${folder}*`)), source: 'cache' },
    { condition: { not: at(`${prefix}*`, startPage) }, source: 'network' },
  ];
  event.waitUntil(Promise.resolve(event.addRoutes?.(routes)).catch((error) => console.warn(error)));
});
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (origin !== self.location.origin) return;
  if (pathname.startsWith(prefix)) event.respondWith(answer(request, pathname));
  else if (pathname === startPage && request.mode === 'navigate') event.respondWith(start(request));
  else if (clientFolders.some((folder) => pathname.startsWith(folder))) event.respondWith(clientFile(request));
});

const clientFile = async (request) => (await caches.match(request)) ?? fetch(request);

const SECONDS_TO_ANSWER = 3;

async function start(request) {
  const answer = fetch(request).catch(() => undefined);
  // A device may have a network that leads nowhere.
  const late = new Promise((done) => setTimeout(done, SECONDS_TO_ANSWER * 1000));
  const page = await Promise.race([answer, late]);
  // A gateway answers for a server that is down.
  if (page && page.status < 500) return page;
  return (await caches.match(startPage)) ?? (await answer) ?? Response.error();
}

const find = async (names) => {
  const name = names.pop();
  let folder = await navigator.storage.getDirectory();
  for (const one of names) folder = await folder.getDirectoryHandle(one);
  return (await folder.getFileHandle(name)).getFile();
};

// Packages that the client fetches by itself run as its own pages. Those that web modules have unpacked may run scripts,
// but reach nothing of the client. A page that stands by itself may be anything that somebody sent.
const store = '/library/quarinLocalStoreData';
const own = new RegExp(`^${store}/(bimcache/[^/]+/bimModel|CommonStoreData/UserCommonStoreData/h5_[^/]+)/.`);
const unpacked = new RegExp(`^${store}/([^/]+/offlineFiles|CommonStoreData/[^/]+)/[^/]+/.`);

const protectionOf = (path, type) => {
  if (!/html|xml/.test(type) || own.test(path)) return undefined;
  return { 'Content-Security-Policy': unpacked.test(path) ? 'sandbox allow-scripts' : 'sandbox' };
};

const types = { js: 'text/javascript', mjs: 'text/javascript', json: 'application/json', wasm: 'application/wasm' };

const headersOf = (file, path) => {
  const type = file.type || types[file.name.split('.').pop()] || 'application/octet-stream';
  return {
    'Content-Type': type.startsWith('text/') ? `${type}; charset=utf-8` : type,
    'Cache-Control': 'no-cache',
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
    ...protectionOf(path, type),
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
  const names = decodeURIComponent(pathname).split('/').filter(Boolean).slice(1);
  if (pathname.endsWith('/')) names.push('index.html');
  const path = `/${names.join('/')}`;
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
