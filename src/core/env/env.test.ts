/** Loads the environment of a build with these settings. */
function environment(settings: Record<string, string>): typeof import('./index') {
  // The settings must be in `storage` before the require below, because the addresses are computed
  // once, while the module loads.
  Object.assign(globalThis, { storage: settings });
  let env: typeof import('./index') | undefined;
  // A fresh module registry makes every call evaluate the environment again. Otherwise the
  // settings of the first test would stay in force for all later ones.
  jest.isolateModules(() => {
    env = require('./index');
  });
  if (!env) throw new Error('The environment was not loaded.');
  return env;
}

let logged: jest.SpyInstance;
// Loading the environment prints its settings, so the spy keeps the test output quiet and records
// what was printed.
beforeEach(() => {
  logged = jest.spyOn(console, 'log').mockImplementation();
});
afterEach(() => {
  logged.mockRestore();
  // Without this, the settings of one test would still be found by the next.
  Reflect.deleteProperty(globalThis, 'storage');
});

test('settings of the hosting page override those of the build, and all addresses use them', () => {
  const env = environment({ BASE_URL: 'https://site.example', BASE_IO_URL: 'https://events.example' });
  expect([env.BASE_URL, env.BASE_UPLOAD_URL, env.BASE_IO_URL, env.BASE_SHARE_URL]).toEqual([
    'https://site.example',
    'https://site.example',
    'https://events.example',
    'https://site.example/share.html?t=',
  ]);
});

test.each(['https://site.example/', 'site.example', ' https://site.example// '])(
  'accepts a server address written as "%s"',
  (BASE_URL) => {
    expect(environment({ BASE_URL }).BASE_URL).toBe('https://site.example');
  },
);

test('without an address the setting stays empty, but a default server is used', () => {
  const env = environment({ BASE_URL: '' });
  expect(env.BASE_CONFIG.BASE_URL).toBe('');
  expect(env.BASE_URL).toMatch(/^http/);
});

test('logs neither keys nor other data that the page has left behind', () => {
  // Two filters are at work: names that the build does not know are not taken over from `storage`,
  // and of the known ones only the open settings are printed.
  environment({ PGY_APIKEY: 'secret-1', RC_APP_KEY: 'secret-2', LBS_API_KEY: 'secret-3', token: 'secret-4' });
  expect(logged).toHaveBeenCalled();
  expect(JSON.stringify(logged.mock.calls)).not.toContain('secret');
});

// The answers follow the order isStandard, isStandardOnly, isStandardV5. Each wider check includes
// the narrower one, so DIFF_MODE alone gives true, false, true. "Standard" matches nothing because
// the comparison is case-sensitive.
test.each([
  [{ APP_TYPE: 'standard' }, [true, true, true]],
  [{ APP_TYPE: 'std' }, [true, true, true]],
  [{ APP_TYPE: 'Standard' }, [false, false, false]],
  [{ APP_TYPE: 'wqe', DIFF_MODE: 'standard' }, [true, false, true]],
  [{ APP_TYPE: 'wqe', STANDARD_DIFF_MODE: 'standard' }, [true, false, false]],
])('%j is standard, only standard, newer standard: %j', (settings, answers) => {
  const env = environment(settings);
  expect([env.isStandard(), env.isStandardOnly(), env.isStandardV5()]).toEqual(answers);
});
