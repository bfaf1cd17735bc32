import { copyFileSync, mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { unzipSync } from 'fflate';
import { fromUint8Array } from 'js-base64';
import type { Disk } from './disk';

const disk = (): typeof import('expo-file-system/legacy') => require('expo-file-system/legacy');

/** The native sides of unpacking and serving expect plain paths, not URLs. */
const addressOf = (path: string) => {
  if (!path.startsWith('/') || path.includes('%')) throw new Error(`No path: ${path}`);
  return `file://${path}`;
};

const unzip = async (archive: string, folder: string) => {
  const content = await disk().readAsStringAsync(addressOf(archive), { encoding: 'base64' });
  const files = unzipSync(Uint8Array.from(atob(content), (sign) => sign.charCodeAt(0)));
  for (const [name, bytes] of Object.entries(files)) {
    const file = `${addressOf(folder)}/${name}`;
    await disk().makeDirectoryAsync(file.slice(0, file.lastIndexOf('/')), { intermediates: true });
    await disk().writeAsStringAsync(file, fromUint8Array(bytes), { encoding: 'base64' });
  }
  return folder;
};

interface ServerSettings {
  fileDir: string;
  port: number;
  hostname: string;
  extraConfig: string;
}

/** The folder that the phone serves to its own web views, its address, and the paths that may be read. */
let served: { folder: string; address: string; open: RegExp } | undefined;

class Server {
  private readonly address: string;
  constructor({ fileDir, port, hostname, extraConfig }: ServerSettings) {
    this.address = `http://${hostname}:${port}`;
    const [, open = '^$'] = /!~ "([^"]+)" \{ url\.access-deny/.exec(extraConfig) ?? [];
    served = { folder: fileDir, address: this.address, open: new RegExp(open) };
  }
  start = async () => this.address;
  stop = async () => undefined;
}

const ownPages = join(__dirname, '../../../dist/ownPages.zip');
/** iPhones read what comes with the client from the folder of the program. Android copies it into the cache first. */
const PROGRAM = 'file:///var/containers/Bundle/Application/3D4E/client.app';

/** Lets the client unpack archives, including the one that comes with it, and serve their files. */
export const installPackages = (phoneDisk: Disk) => {
  const isIphone = process.env.EXPO_OS === 'ios';
  const carried = isIphone ? `${PROGRAM}/assets/dist/ownPages.zip` : phoneDisk.leave('Assets', 'zip', '');
  mkdirSync(dirname(phoneDisk.real(carried)), { recursive: true });
  copyFileSync(ownPages, phoneDisk.real(carried));
  jest.doMock(ownPages, () => carried);
  jest.doMock('react-native-zip-archive', () => ({ unzip }));
  jest.doMock('@dr.pogodin/react-native-fs', () => ({ mkdir: async () => undefined }));
  jest.doMock('@dr.pogodin/react-native-static-server', () => ({ __esModule: true, default: Server, STATES: {} }));
};

/** What the phone's own server returns to a web view for an address. */
export const readServed = (address: string): Promise<string> => {
  const { folder = '', address: root = '', open = /^$/ } = served ?? {};
  expect(root).toBe('http://127.0.0.1:19807');
  expect(address.slice(root.length)).toMatch(open);
  return disk().readAsStringAsync(decodeURIComponent(address.replace(root, addressOf(folder))));
};
