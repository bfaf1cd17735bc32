/*
 * Imitates the file system of a phone with a temporary folder, behind functions shaped like those
 * of the native module of expo-file-system. The client sees phone-like file URIs, and real() turns
 * them into paths below that folder before Node touches them. Running downloads are kept in a set,
 * so that ending the client can abort them without answering it. Tests can also leave files in the
 * cache and read back what the client wrote.
 */
import { createHash } from 'node:crypto';
import * as fs from 'node:fs';
import { type ClientRequest, get } from 'node:http';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { unprotected } from './protection';

type Encoding = 'utf8' | 'base64';

const homes = {
  android: { base: '/data/user/0/com.example.site', documents: 'files', caches: 'cache' },
  ios: {
    base: '/var/mobile/Containers/Data/Application/1B2C',
    documents: 'Documents',
    caches: 'Library/Caches',
  },
};

/** The phone's disk. Its paths look like those of a phone, and its files are in a folder of this machine. */
export const makeDisk = (platform: 'android' | 'ios') => {
  // Node adds random characters to the prefix, so two disks never share a folder. The parent
  // folder must exist already.
  const root = fs.mkdtempSync(`${process.env.PHONE_DISKS}/${platform}-`);
  const { base, documents, caches } = homes[platform];
  for (const folder of [documents, caches]) fs.mkdirSync(`${root}${base}/${folder}`, { recursive: true });
  /** The oldest iOS version that the project supports accepts only plain file names. */
  const isOld = platform === 'ios' && Number.parseInt(process.env.ios_LOWEST ?? '', 10) < 17;
  const real = (uri: string) => {
    if (!uri.startsWith('file://')) throw new Error(`Unsupported scheme for location '${uri}'.`);
    const path = fileURLToPath(uri);
    // The path has been decoded by now, so a name with %20 contains a space and is refused on an
    // old iOS, like one with Chinese characters. If no lowest version is set, the number is NaN
    // and the check is off.
    if (isOld && /[^!-~]/.test(path)) throw new Error(`File '${path}' isn't writable.`);
    return root + path;
  };

  let lastFile = 0;
  /** Creates a file as the system's own apps leave it in the client's cache. */
  const leave = (folder: string, extension: string, content: string) => {
    // The number is shared by the folders and is never reused, so a new file does not overwrite an
    // earlier one.
    lastFile += 1;
    const uri = `file://${base}/${caches}/${folder}/${lastFile}.${extension}`;
    fs.mkdirSync(dirname(real(uri)), { recursive: true });
    fs.writeFileSync(real(uri), content);
    return uri;
  };

  const calls = new Set<ClientRequest>();
  const native = {
    documentDirectory: `file://${base}/${documents}/`,
    cacheDirectory: `file://${base}/${caches}/`,
    bundleDirectory: null,
    getInfoAsync: async (uri: string, { md5 = false } = {}) => {
      const path = real(uri);
      // A missing file is a normal answer here and not an error.
      if (!fs.existsSync(path)) return { exists: false, isDirectory: false };
      const stat = fs.statSync(path);
      const isDirectory = stat.isDirectory();
      const hash = md5 && !isDirectory && createHash('md5').update(fs.readFileSync(path)).digest('hex');
      // Node gives milliseconds and the client expects seconds, so 1500 becomes 1.5.
      const modificationTime = stat.mtimeMs / 1000;
      return { exists: true, isDirectory, uri, size: stat.size, modificationTime, ...(hash && { md5: hash }) };
    },
    readAsStringAsync: async (uri: string, { encoding = 'utf8' as Encoding } = {}) =>
      fs.readFileSync(real(uri), encoding),
    writeAsStringAsync: async (uri: string, text: string, { encoding = 'utf8' as Encoding, append = false } = {}) =>
      fs.writeFileSync(real(uri), text, { encoding, flag: append ? 'a' : 'w' }),
    deleteAsync: async (uri: string, { idempotent = false } = {}) => {
      if (!fs.existsSync(real(uri)) && !idempotent) throw new Error(`File '${uri}' could not be found.`);
      fs.rmSync(real(uri), { recursive: true, force: true });
    },
    moveAsync: async ({ from, to }: { from: string; to: string }) => {
      // Renaming onto a folder that has content would fail, so the target is removed first.
      fs.rmSync(real(to), { recursive: true, force: true });
      fs.renameSync(real(from), real(to));
    },
    copyAsync: async ({ from, to }: { from: string; to: string }) =>
      fs.cpSync(real(from), real(to), { recursive: true }),
    makeDirectoryAsync: async (uri: string, { intermediates = false } = {}) => {
      // Without intermediates an existing folder is an error, and so is a missing parent, because
      // mkdirSync is then not recursive.
      if (!intermediates && fs.existsSync(real(uri))) throw new Error(`Directory '${uri}' already exists.`);
      fs.mkdirSync(real(uri), { recursive: intermediates });
    },
    readDirectoryAsync: async (uri: string) => fs.readdirSync(real(uri)),
    getFreeDiskStorageAsync: async () => 1e9,
    addListener: () => ({ remove: () => undefined }),
    /** Small files arrive without any event about their progress. */
    downloadResumableStartAsync: (url: string, uri: string) =>
      new Promise((done, fail) => {
        const [address, headers] = unprotected(url);
        const call = get(address, { headers }, (answer) => {
          const file = fs.createWriteStream(real(uri));
          const { statusCode: status, headers } = answer;
          // Waits for the file to be closed, so its content is complete when the client reads it.
          // Deleting returns true only while the call is still in the set, so after end() nothing
          // is reported. An error status also counts as done, with the answer's body in the file.
          file.on('close', () => calls.delete(call) && done({ status, headers, uri }));
          answer.pipe(file);
        });
        call.on('error', (error) => calls.delete(call) && fail(error));
        calls.add(call);
      }),
    getContentUriAsync: async (uri: string) => `content://com.example.site.files${fileURLToPath(uri)}`,
  };
  /** Aborts the running downloads. The client has ended, so there are no callbacks. */
  const end = () => {
    const open = [...calls];
    // The set is emptied before the calls are destroyed, because destroying one can raise an
    // error, and its handler must find nothing to report.
    calls.clear();
    for (const call of open) call.destroy();
  };
  return { native, real, leave, end, read: (uri: string) => fs.readFileSync(real(uri), 'utf8') };
};

export type Disk = ReturnType<typeof makeDisk>;
