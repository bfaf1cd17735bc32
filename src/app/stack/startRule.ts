import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { askedTrialPage } from '#/trial';

/** The first page, and the kind of start. From kind 3 on it is a home page, which also receives push messages. */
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
  // Users from another system may have no password with which they could log in again.
  if (!storage.hasChoose() && (storage.loginAuth2CodeSuccess || storage.ssoMode)) {
    storage.loginAuth2CodeSuccess = undefined;
    return { page: 'ChoosePage', kind: 2 };
  }
  if (!storage.isLogin() || !storage.hasChoose() || storage.needsNewPassword) return { page: 'LoginPage', kind: 1 };
  if (storage.isNewArchitecture()) return { page: 'WQVEntryPage', kind: 3 };
  if (storage.isEnterprisePortal()) return { page: 'EnterpriseHomePage', kind: 3 };
  return storage.isProjectPortal() ? { page: 'ProjectHomePage', kind: 4 } : { page: 'HomePage', kind: 5 };
}

/** The first page of the stack, depending on the session. Flags that are valid only once are reset. */
export function chooseStart(): Start {
  const start = chosenStart();
  return start.kind >= 4 && EditionConfig.homeData?.() ? { page: 'H5ProjectHomePage', kind: 6 } : start;
}
