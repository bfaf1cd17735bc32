import { execFileSync } from 'node:child_process';

interface Activity {
  $: { 'android:name': string };
  'intent-filter'?: { data?: object[] }[];
}

test('web pages can open the Android client only through its links, without adding data of their own', () => {
  const env = { ...process.env, EXPO_PUBLIC_BASE_URL: 'https://site.example' };
  const text = execFileSync('npx', ['expo', 'config', '--type', 'introspect', '--json'], { env, encoding: 'utf8' });
  const [application] = JSON.parse(text)._internal.modResults.android.manifest.manifest.application;
  const openByLinks = (application.activity as Activity[]).filter((one) =>
    one['intent-filter']?.some(({ data }) => data),
  );
  expect(openByLinks.map(({ $ }) => $['android:name'])).toEqual(['site.client.system.LinkActivity']);
});
