import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { askedTrialPage } from '#/trial';

/** What a start brings with it; the numbers are the kinds of start from none of it to all of it. */
interface Start {
  page: string;
  kind: 0 | 1 | 2 | 3 | 4 | 5 | 6;
}

function chosenStart(): Start {
  const testPage = askedTrialPage();
  if (testPage) return { page: testPage, kind: 0 };
  if (storage.preview) return { page: 'PreviewPage', kind: 0 };
  if (storage.loginAuth2CodeSuccess && storage.initPage) {
    const page = storage.initPage;
    storage.initPage = undefined;
    return { page, kind: 0 };
  }
  // Whoever came from another system may know no password with which he could begin anew.
  if (!storage.hasChoose() && (storage.loginAuth2CodeSuccess || storage.ssoMode)) {
    storage.loginAuth2CodeSuccess = undefined;
    return { page: 'ChoosePage', kind: 2 };
  }
  if (!storage.isLogin() || !storage.hasChoose() || storage.needsNewPassword) return { page: 'LoginPage', kind: 1 };
  if (storage.isNewArchitecture()) return { page: 'WQVEntryPage', kind: 3 };
  if (storage.isEnterprisePortal()) return { page: 'EnterpriseHomePage', kind: 3 };
  return storage.isProjectPortal() ? { page: 'ProjectHomePage', kind: 4 } : { page: 'HomePage', kind: 5 };
}

/** The page on which the stack begins, by what the session holds. Flags that count once are used up. */
export function chooseStart(): Start {
  const start = chosenStart();
  return start.kind >= 4 && EditionConfig.homeData?.() ? { page: 'H5ProjectHomePage', kind: 6 } : start;
}
