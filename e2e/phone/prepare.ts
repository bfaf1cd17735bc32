import { execFileSync, spawn } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startServer } from '../../server/index';
import { atTheEnd } from './cleanUp';

const project = join(__dirname, '../..');

type Entry = { $: Record<string, string> };

interface NativeProjects {
  ios: { deploymentTarget?: string };
  _internal: {
    modResults: {
      android: { manifest: { manifest: { 'uses-permission': Entry[]; application: [Entry] } } };
      ios: { infoPlist: { NSAppTransportSecurity: Record<string, boolean> } };
    };
  };
}

/** The native projects that the build tool would create for a server without HTTPS, like that of the tests. */
const readNativeProjects = () =>
  new Promise<NativeProjects>((resolve, reject) => {
    const program = join(project, 'node_modules/.bin/expo');
    const env = { ...process.env, EXPO_PUBLIC_BASE_URL: 'http://site.example' };
    const child = spawn(program, ['config', '--type', 'introspect', '--json'], { cwd: project, env });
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

interface Permission {
  name?: string;
  /** The last Android version in which the permission exists. */
  limit?: string;
}

/** Android packages add permissions to the project, with a manifest that their build file names. */
const permissionsOfPackages = (): Permission[] => {
  const folder = join(project, 'node_modules');
  const { dependencies } = JSON.parse(readFileSync(join(project, 'package.json'), 'utf8'));
  return Object.keys(dependencies).flatMap((name) => {
    const parts = join(folder, name, 'android');
    if (!existsSync(join(parts, 'build.gradle'))) return [];
    const build = readFileSync(join(parts, 'build.gradle'), 'utf8');
    const [, path = 'src/main/AndroidManifest.xml'] = /manifest\.srcFile\s+["'](.+?)["']/.exec(build) ?? [];
    const manifest = join(parts, path);
    if (!existsSync(manifest)) return [];
    const permissions = readFileSync(manifest, 'utf8').match(/<uses-permission[^>]*>/g) ?? [];
    const valueIn = (entry: string, name: string) => new RegExp(`android:${name}="([^"]+)"`).exec(entry)?.[1];
    return permissions.map((entry) => ({ name: valueIn(entry, 'name'), limit: valueIn(entry, 'maxSdkVersion') }));
  });
};

/** The phone of the journeys. */
const ANDROID_VERSION = 35;

/** The limit of a package also applies to the project's own entry, unless that has another one or removes it. */
const declaredPermissions = (entries: Entry['$'][]): string[] => {
  const ofPackages = permissionsOfPackages();
  const names = new Set([...entries.map((entry) => entry['android:name']), ...ofPackages.map(({ name }) => name)]);
  return [...names].flatMap((name) => {
    const own = entries.find((entry) => entry['android:name'] === name);
    if (!name || own?.['tools:node'] === 'remove') return [];
    const isFree = own?.['tools:remove'] === 'android:maxSdkVersion';
    const inherited = isFree ? undefined : ofPackages.find((one) => one.name === name && one.limit)?.limit;
    return Number(own?.['android:maxSdkVersion'] ?? inherited ?? ANDROID_VERSION) < ANDROID_VERSION ? [] : [name];
  });
};

/**
 * Starts a server for each phone, and passes the servers and the phones' permissions to the tests in the environment.
 */
export default async function prepare() {
  process.env.TZ = 'Asia/Shanghai';
  process.env.PHONE_DISKS = mkdtempSync(join(tmpdir(), 'phones-'));
  const native = readNativeProjects();
  execFileSync(process.execPath, [join(project, 'scripts/packPages.mjs')]);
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
  const { ios: wishes, _internal } = await native;
  const { android, ios } = _internal.modResults;
  const { 'uses-permission': permissions, application } = android.manifest.manifest;
  process.env.ANDROID_PERMISSIONS = declaredPermissions(permissions.map(({ $ }) => $)).join();
  process.env.IOS_REASONS = Object.keys(ios.infoPlist)
    .filter((name) => /UsageDescription$/.test(name))
    .join();
  if (!process.env.IOS_REASONS.includes('NSLocationAlwaysAndWhenInUse'))
    throw new Error(
      'The store refuses the client: its packages could ask for the place at any time, without a reason.',
    );
  process.env.ios_LOWEST = wishes.deploymentTarget ?? '16.4';
  // iOS uses this setting only if there is no other one beside it.
  const { NSAllowsArbitraryLoads, ...others } = ios.infoPlist.NSAppTransportSecurity;
  if (NSAllowsArbitraryLoads && !Object.keys(others).length) process.env.ios_OPENS_PLAIN = 'yes';
  if (application[0].$['android:usesCleartextTraffic'] === 'true') process.env.android_OPENS_PLAIN = 'yes';
}
