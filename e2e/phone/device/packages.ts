import { unzipSync } from 'fflate';
import { fromUint8Array } from 'js-base64';

const disk = (): typeof import('expo-file-system/legacy') => require('expo-file-system/legacy');

/** The native sides of unpacking and serving take plain paths, not addresses. */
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

/** The folder that the phone serves to its own web views, and under which address. */
let served: [folder: string, address: string] | undefined;

class Server {
  private readonly address: string;
  constructor({ fileDir, port, hostname }: { fileDir: string; port: number; hostname: string }) {
    this.address = `http://${hostname}:${port}`;
    served = [fileDir, this.address];
  }
  start = async () => this.address;
  stop = async () => undefined;
}

/** Lets the client unpack archives and serve what was in them. */
export const installPackages = () => {
  jest.doMock('react-native-zip-archive', () => ({ unzip }));
  jest.doMock('@dr.pogodin/react-native-fs', () => ({ mkdir: async () => undefined }));
  jest.doMock('@dr.pogodin/react-native-static-server', () => ({ __esModule: true, default: Server, STATES: {} }));
};

/** What the phone answers its web view at an address. */
export const readServed = (address: string): Promise<string> => {
  const [folder = '', root = ''] = served ?? [];
  expect(root).toBe('http://127.0.0.1:19807');
  return disk().readAsStringAsync(decodeURIComponent(address.replace(root, addressOf(folder))));
};
