/*
 * Checks which first page and kind of start chooseStart picks for a given session. Each row of the
 * table prepares `storage` and then asks once, while the last test asks repeatedly, because some
 * flags are used up by the call.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { chooseStart } from './startRule';

/**
 * Saves a token and a tenant but no project, so this alone still leads to LoginPage.
 */
const logIn = () => {
  storage.saveLoginToken('token', 9001);
  storage.saveLastTenant('101');
};

beforeEach(() => {
  storage.resetStorageData();
  // These flags are plain fields that chooseStart reads, so one left over from an earlier test
  // would change the result.
  storage.preview = undefined;
  storage.loginAuth2CodeSuccess = undefined;
  storage.initPage = undefined;
});

// The order of the checks in chosenStart matters here: a preview wins over a login, and a pending
// new password wins over a saved project. Kinds 4 and 5 are expected only while
// EditionConfig.homeData gives nothing, since chooseStart would otherwise return H5ProjectHomePage
// with kind 6.
test.each<[string, () => void, string, number]>([
  ['nobody logged in', () => undefined, 'LoginPage', 1],
  [
    'a preview, also for a logged-in user',
    () => {
      logIn();
      storage.saveProject(2001, '滨江花园一期');
      storage.preview = 'https://a/b.pdf';
    },
    'PreviewPage',
    0,
  ],
  ['logged in without a project', logIn, 'LoginPage', 1],
  [
    'signed on without a project',
    () => {
      logIn();
      storage.loginAuth2CodeSuccess = true;
    },
    'ChoosePage',
    2,
  ],
  [
    'signed on without a project, after a reload',
    () => {
      logIn();
      // The saved mode has the same effect as loginAuth2CodeSuccess, which is not set in this row.
      storage.saveSsoMode();
    },
    'ChoosePage',
    2,
  ],
  [
    'a project, no portal yet',
    () => {
      logIn();
      storage.saveProject(2001, '滨江花园一期');
    },
    'HomePage',
    5,
  ],
  [
    'a project, but still the initial password',
    () => {
      logIn();
      storage.saveProject(2001, '滨江花园一期');
      storage.saveNeedsNewPassword(true);
    },
    'LoginPage',
    1,
  ],
  [
    'the project portal',
    () => {
      logIn();
      storage.saveProject(2001, '滨江花园一期');
      storage.savePortalType(storage.project);
    },
    'ProjectHomePage',
    4,
  ],
  [
    'the enterprise portal',
    () => {
      logIn();
      storage.savePortalType(storage.enterprise);
    },
    'EnterpriseHomePage',
    3,
  ],
])('%s', (_what, prepare, page, kind) => {
  prepare();
  expect(chooseStart()).toEqual({ page, kind });
});

test('the page and the choice that a sign-on requests are opened once', () => {
  logIn();
  storage.loginAuth2CodeSuccess = true;
  storage.initPage = 'JumpLoadingPage';
  // The first call clears initPage but keeps loginAuth2CodeSuccess, so the second still offers the
  // choice. That one clears the flag, and the third finds a login without a project and returns
  // LoginPage.
  expect([chooseStart().page, chooseStart().page, chooseStart().page]).toEqual([
    'JumpLoadingPage',
    'ChoosePage',
    'LoginPage',
  ]);
});
