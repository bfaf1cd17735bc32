/*
 * Checks how a tenant's stored settings combine with the defaults and with a caller's override.
 * Tests pass a configuration to `fetched`, which puts it into the shared `storage` and saves it,
 * and then read the result through `TenantCustomConfig`. A read shows what was saved before it, so
 * the order of the two matters.
 */
import '#/platform/testing/browserStorage';
import { storage } from '../session';
import { TenantCustomConfig } from './index';

/** Simulates that the tenant's configuration was loaded from the server and stored. */
function fetched(config: unknown): void {
  Object.assign(storage, { customConfig: config });
  TenantCustomConfig.saveCustomConfig();
}

// `storage` outlives a test, so without this the settings of one test would still apply in the
// next.
beforeEach(() => fetched({}));

test("a tenant's entry replaces the whole default entry, but no others", () => {
  fetched({ qualityConfig: { form: { description: { require: false } } } });
  const { form, title } = TenantCustomConfig.qualityCustomConfig();
  expect(form.description).toEqual({ require: false });
  expect(form.site.title).toBe('部位');
  expect(title).toBe('质量检查模块');
});

test('an entry that is changed without a title keeps its default title', () => {
  // A function, so that the titles are read after `fetched` has run.
  const titles = () =>
    (['brand', 'attachments'] as const).map((key) => TenantCustomConfig.titleOf('facilityConfig', 'form', key));
  fetched({ facilityConfig: { form: { brand: { enable: true, title: '商标' }, attachments: { enable: true } } } });
  expect(titles()).toEqual(['商标', '附件']);
});

test('null for a module keeps its defaults, and the settings of other modules apply', () => {
  fetched({ facilityConfig: null, planConfig: { title: '总计划' } });
  expect(TenantCustomConfig.planCustomConfig().title).toBe('总计划');
});

test('null in an entry means that it is not set', () => {
  fetched({ commonConfig: { vistrel: { enable: true, supports: null, downloads: ['dwg', null] } } });
  // `supports` must not come back as null, but toEqual accepts it as absent or undefined. In
  // `downloads`, only the null item goes.
  expect(TenantCustomConfig.commonCustomConfig().vistrel).toEqual({
    name: 'vistrel 能力',
    enable: true,
    downloads: ['dwg'],
  });
});

test("the tenant's settings override those of the caller, which override the defaults", () => {
  const override = { title: '项目计划', flow: { isV2: false, enable: false } };
  fetched({ planConfig: { flow: { enable: true, isV2: true, nodeStart: { require: true } } } });
  const { title, flow } = TenantCustomConfig.planCustomConfig(override);
  // Only the caller sets a title, and only the tenant sets nodeStart. Neither mentions nodeFinish,
  // so its false is the default.
  expect([title, flow.isV2, flow.nodeStart.require, flow.nodeFinish.require]).toEqual(['项目计划', false, true, false]);
});

// In mergeLayers, the number 5 fails the typeof comparison with a text title, and `colour` is
// dropped because only the fields of the defaults are visited.
test.each([
  ['a number for a text', { title: 5 }],
  ['a flag as text', { form: { userTypes: 'SGDW' } }],
  ['a text for a section', { form: '{}', list: null }],
  ['a text for a list', { form: { flawLevel: 'GENERAL' } }],
  ['a field that this client does not know', { colour: 'red' }],
])('%s changes nothing', (_, qualityConfig) => {
  const before = TenantCustomConfig.qualityCustomConfig();
  fetched({ qualityConfig });
  expect(TenantCustomConfig.qualityCustomConfig()).toEqual(before);
});

// Rows are lists of arguments, so `[[]]` passes an empty list as the configuration.
test.each([['not JSON'], [null], [[]], [{ qualityConfig: 'text' }]])(
  'the malformed configuration %j is reported, and the last valid one stays',
  (malformed) => {
    fetched({ planConfig: { title: '总计划' } });
    // Spied on after the valid configuration is saved, so the count covers the malformed one
    // alone.
    const reported = jest.spyOn(console, 'error').mockImplementation();
    fetched(malformed);
    expect(reported).toHaveBeenCalledTimes(1);
    reported.mockRestore();
    expect(TenantCustomConfig.planCustomConfig().title).toBe('总计划');
  },
);

test("safety uses the tenant's settings for quality, until there are separate ones", () => {
  fetched({
    qualityConfig: { review: { assignment: { enable: false } }, rectification: { assignment: { title: '转派' } } },
  });
  expect(TenantCustomConfig.safetyCustomConfig().review.assignment.enable).toBe(false);
  fetched({
    qualityConfig: { review: { assignment: { enable: false } } },
    safetyConfig: { review: { assignment: { enable: true, title: '转派' } } },
  });
  expect(TenantCustomConfig.safetyCustomConfig().review.assignment).toEqual({ enable: true, title: '转派' });
  expect(TenantCustomConfig.safetyCustomConfig().list.filterState.items).toHaveLength(4);
  // The entry that customConfig returns is stored again as a safety setting. It has to win over
  // quality's `enable: false`.
  const { assignment } = TenantCustomConfig.customConfig('safetyConfig').review;
  fetched({ qualityConfig: { review: { assignment: { enable: false } } }, safetyConfig: { review: { assignment } } });
  expect(TenantCustomConfig.safetyCustomConfig().review.assignment).toEqual(assignment);
});

test('an unknown module has no settings', () => {
  fetched({ other: { title: 'x' } });
  expect([TenantCustomConfig.customConfig('other'), TenantCustomConfig.customConfig()]).toEqual([{}, {}]);
});
