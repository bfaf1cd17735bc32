import { createHash } from 'node:crypto';
import { strToU8, zipSync } from 'fflate';
import { demoPackage, version } from '../data/webPackage';
import { typeOf } from '../pages';
import { get, Reply } from '../router';

/** Web modules that clients store on the device. Each is an archive with an ETag that changes with its content. */
const archive = Buffer.from(
  zipSync(Object.fromEntries(Object.entries(demoPackage).map(([name, text]) => [name, strToU8(text)])), {
    mtime: '2024-01-01',
  }),
);
const headers = {
  ETag: `"${createHash('sha1').update(archive).digest('hex')}"`,
  'Cache-Control': 'no-cache',
};

const download = () => new Reply('application/zip', archive, headers);

/** Browsers load the same pages from the server. */
const pages = Object.entries(demoPackage).map(([name, text]) =>
  get(`/h5/handbook/${name}`, () => new Reply(typeOf(name), text), 'everybody'),
);

export const routes = [
  ...pages,
  get('/app-md/download/version.json', () => ({ version }), 'everybody'),
  get('/app-md/download/demo_latest.zip', download, 'everybody'),
  get(`/app-md/download/demo_${version}.zip`, download, 'everybody'),
];
