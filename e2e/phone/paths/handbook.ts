import { strFromU8, unzipSync } from 'fflate';
import { person } from '../person';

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
    await disk().writeAsStringAsync(file, strFromU8(bytes));
  }
  return folder;
};

/** What the web view on the screen shows. */
const shownAddress = async (): Promise<string> => {
  const {
    screen,
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const find = () => screen.UNSAFE_root.findAll(({ props }) => props.source?.uri?.startsWith('http'));
  await waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)?.props.source.uri;
};

/** A web module is kept on the phone, which serves it to its own web view. */
export const handbook = async () => {
  const served: string[] = [];
  class Server {
    constructor({ fileDir, port, hostname }: { fileDir: string; port: number; hostname: string }) {
      served.push(fileDir, `http://${hostname}:${port}`);
    }
    start = async () => served[1];
  }
  jest.doMock('react-native-zip-archive', () => ({ unzip }));
  jest.doMock('@dr.pogodin/react-native-static-server', () => ({ __esModule: true, default: Server, STATES: {} }));

  await person.press('安全手册');
  await person.sees('安全手册');
  const [root = '', address = ''] = served;
  expect(address).toBe('http://127.0.0.1:19807');
  const page = (await shownAddress()).replace(address, addressOf(root));
  expect(await disk().readAsStringAsync(decodeURIComponent(page))).toContain(`现场安全手册`);
  await person.goBack();
};
