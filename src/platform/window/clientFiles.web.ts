import { NoAnswer } from '../internal/httpTypes';
import { startWorker } from '../internal/serviceWorker';

const load = async (path: string, cache?: RequestCache): Promise<Response> => {
  const answer = await fetch(path, { cache, priority: 'low' }).catch(() => {
    throw new NoAnswer('network');
  });
  // Servers send the start page in place of a file that they do not have, and gateways their login page.
  const isPage = /html/.test(answer.headers.get('Content-Type') ?? '');
  if (!answer.ok || answer.redirected || isPage !== (path === '/')) throw new Error(`${path}: ${answer.status}`);
  return answer;
};

const pathOf = ({ url }: Request): string => url.slice(location.origin.length);

const fetchAll = async () => {
  // Only a build has the list. Browsers only keep files for https addresses and for this machine.
  if (__DEV__ || !navigator.serviceWorker) return;
  const [page, list] = await Promise.all([load('/', 'no-cache'), load('/clientFiles.json', 'no-cache')]);
  const paths: string[] = await list.json();
  const scripts = (await page.clone().text()).match(/\/_expo\/[^"]+/g) ?? [];
  if (!paths.includes(scripts.at(-1) ?? '')) throw new Error('The start page is not of this release.');
  const kept = await caches.open('clientFiles');
  const known = new Set((await kept.keys()).map(pathOf));
  const missing = paths.filter((path) => !known.has(path));
  const isNew = missing.length > 0;
  const fetchNext = async () => {
    for (let path = missing.shift(); path; path = missing.shift()) await kept.put(path, await load(path));
  };
  // Three at a time leave connections for the user's own requests.
  await Promise.all([fetchNext(), fetchNext(), fetchNext()]);
  // Until all files of a release are here, the client starts with those of the one before.
  await kept.put('/', page);
  await startWorker();
  // The client that runs now may be of that earlier release, and open more of its pages.
  if (isNew) return;
  const needed = new Set(['/', ...paths]);
  for (const file of await kept.keys()) if (!needed.has(pathOf(file))) await kept.delete(file);
};

let fetching: Promise<void> | undefined;

/**
 * Keeps the start page and the code and icons of all pages in this browser, for `public/offlineFiles.js`. Without a
 * network, the client could otherwise not start, and a page could only open if the user had opened it before.
 */
export const fetchClientFiles = (): Promise<void> => {
  fetching ??= fetchAll().catch((error: unknown) => {
    fetching = undefined;
    throw error;
  });
  return fetching;
};
