/*
 * Checks how the customer's and the standard settings combine into one edition, and how the module
 * configurations follow from the result. The edition is computed while index.ts loads, so the
 * helper prepares the environment and the mock first and then loads a fresh copy for every call.
 */
import '#/platform/testing/browserStorage';

import type { Edition } from './index';

/** Loads the edition of a build with this code and with a customer's settings. */
function edition(appType: string, customer: Partial<Edition> = {}): Edition {
  // Has to come before the require below, because index.ts calls appType() as it is evaluated.
  Object.assign(globalThis, { storage: { APP_TYPE: appType } });
  let loaded: Edition | undefined;
  // Gives the callback its own module registry. With the shared one, a second call would get the
  // edition cached by the first.
  jest.isolateModules(() => {
    // The customer's settings are always filed under "wqe", so any other code finds no entry and
    // keeps the standard settings. Unlike jest.mock, doMock is not hoisted and can therefore use
    // the parameter.
    jest.doMock('./customerSets', () => ({ customerSets: { wqe: customer } }));
    loaded = (require('./index') as typeof import('./index')).EditionConfig;
  });
  if (!loaded) throw new Error('The edition was not loaded.');
  return loaded;
}

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
});

test("a customer's setting replaces the whole standard one, also in the module configurations", () => {
  const cfg = edition('wqe', {
    modelConfig: () => ({ enable: false, name: '模型' }),
    signInConfig: () => ({ picture: { enable: false, tip: '' }, face: { enable: true, tip: '' } }),
    isHideNotAgree: () => true,
  });
  expect(cfg.commonConfigData(cfg).model.enable).toBe(false);
  expect(cfg.commonConfigData(cfg).drawing.enable).toBe(true);
  // The standard signInConfig returns a title. Its absence shows that the function is replaced and
  // the two results are not merged.
  expect(cfg.signInConfig()).not.toHaveProperty('title');
  expect(cfg.isHideNotAgree?.()).toBe(true);
  expect(cfg.showToDoList).toBeUndefined();
});

test('the settings of a customer do not affect the standard edition', () => {
  expect(edition('standard', { hasMarkup: () => false }).hasMarkup()).toBe(true);
});

// Supporters are the same in both rows because their unit types skip the step that widens the
// others to "ORG".
test.each([
  ['standard', true, ['ORG'], ['SGDW'], 0],
  ['wqe', false, ['NBDW', 'JLDW'], ['SGDW'], 1],
])('edition %s: newer login page %s, reviewers among %j', (code, isNew, reviewers, supporters, dayOffset) => {
  const cfg = edition(code);
  const { userTypes, limitUser, edit } = cfg.qualityConfigData(cfg).form;
  expect(cfg.isNewLoginStyle()).toBe(isNew);
  expect({ ...userTypes, limitUser, edit }).toMatchObject({ reviewers, supporters, limitUser: !isNew, edit: isNew });
  expect(cfg.commonConfigData(cfg).dateConfig.dayOffset).toBe(dayOffset);
});

test('safety uses the settings of quality unless it has its own', () => {
  const cfg = edition('standard', {});
  const quality = cfg.qualityConfigData(cfg);
  // Overrides one setting on a copy, so cfg still describes the unchanged edition.
  const safety = cfg.safetyConfigData({ ...cfg, safetyMultiReview: () => true });
  expect(safety.form.site).toEqual(quality.form.site);
  expect(safety.detail).toEqual(quality.detail);
  expect(safety.form.reviewers).toMatchObject({ multiReview: true, require: true });
  expect(quality.form.reviewers.require).toBe(false);
});
