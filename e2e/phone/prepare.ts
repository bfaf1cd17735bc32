import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startServer } from '../../server/index';
import { atTheEnd } from './cleanUp';

const project = join(__dirname, '../..');

interface NativeProjects {
  _internal: {
    modResults: {
      android: { manifest: { manifest: { 'uses-permission': { $: Record<string, string> }[] } } };
      ios: { infoPlist: Record<string, unknown> };
    };
  };
}

/** The native projects as the build tool would make them. */
const readNativeProjects = () =>
  new Promise<NativeProjects>((resolve, reject) => {
    const program = join(project, 'node_modules/.bin/expo');
    const child = spawn(program, ['config', '--type', 'introspect', '--json'], { cwd: project });
    let answer = '';
    let complaint = '';
    child.stdout.on('data', (part) => {
      answer += part;
    });
    child.stderr.on('data', (part) => {
      complaint += part;
    });
    child.on('error', reject);
    child.on('close', (code) => (code === 0 ? resolve(JSON.parse(answer)) : reject(new Error(complaint))));
  });

/** Android packages bring permissions of their own into the project, by the file that their build names. */
const permissionsOfPackages = (): string[] => {
  const folder = join(project, 'node_modules');
  const { dependencies } = JSON.parse(readFileSync(join(project, 'package.json'), 'utf8'));
  return Object.keys(dependencies).flatMap((name) => {
    const parts = join(folder, name, 'android');
    if (!existsSync(join(parts, 'build.gradle'))) return [];
    const build = readFileSync(join(parts, 'build.gradle'), 'utf8');
    const [, path = 'src/main/AndroidManifest.xml'] = /manifest\.srcFile\s+["'](.+?)["']/.exec(build) ?? [];
    const manifest = join(parts, path);
    if (!existsSync(manifest)) return [];
    const permissions = readFileSync(manifest, 'utf8').matchAll(/<uses-permission[^>]*android:name="([^"]+)"/g);
    return [...permissions].map(([, permission]) => permission!);
  });
};

/** A server for each phone, and what the phones may do, in the environment of the tests. */
export default async function prepare() {
  process.env.TZ = 'Asia/Shanghai';
  process.env.PHONE_DISKS = mkdtempSync(join(tmpdir(), 'phones-'));
  const native = readNativeProjects();
  for (const platform of ['android', 'ios']) {
    const server = await startServer({
      port: 0,
      webPort: 0,
      host: '127.0.0.1',
      buildFolder: '',
      test: true,
      quiet: true,
    });
    atTheEnd.push(server.close);
    process.env[`${platform}_SERVER`] = server.phoneUrl.replace('localhost', '127.0.0.1');
  }
  const { android, ios } = (await native)._internal.modResults;
  const entries = android.manifest.manifest['uses-permission'].map(({ $ }) => $);
  const removed = entries.filter((entry) => entry['tools:node'] === 'remove').map((entry) => entry['android:name']);
  const declared = [...entries.map((entry) => entry['android:name']), ...permissionsOfPackages()];
  process.env.ANDROID_PERMISSIONS = declared.filter((name) => !removed.includes(name)).join();
  process.env.IOS_REASONS = Object.keys(ios.infoPlist)
    .filter((name) => /UsageDescription$/.test(name))
    .join();
}
