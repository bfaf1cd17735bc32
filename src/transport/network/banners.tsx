import { hasUnsentInput } from '#/core/openForms';
import { storage } from '#/core/session';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { NetworkRestoredView } from './NetworkRestoredView';
import { OfflineStateUtil } from './OfflineStateUtil';

/** On these pages the user has no project yet, or is answering a record. Do not leave them for the home page. */
const pagesToStayOn = [
  'LoginPage',
  'ChoosePage',
  'ProjectPage',
  'TenantPage',
  'ProjectsPage',
  'NewPage',
  'NewReviewPage',
  'SafetyCreatePage',
  'SafetyNewReviewPage',
  'EquipmentDetailPage',
];

const mayGoHome = () => !hasUnsentInput() && !pagesToStayOn.includes(storage.currentRouteName ?? '');

let shown: string | undefined;

const returnToNetwork = () => {
  NetworkRestoredBanner.hide();
  if (NoSignalBanner.isShow()) {
    NoSignalBanner.hideShow();
    setTimeout(NoSignalBanner.setShow, 2000);
  }
  NetworkRestoredBanner.hideShow();
  if (mayGoHome()) {
    storage.setOfflineState(true);
    storage.gotoHomePage();
  }
  // The new home page removes all notices, so show this one afterwards.
  OfflineStateUtil.toOnLine();
};

/** Shown once, until `setShow` allows it again. */
export const NetworkRestoredBanner = {
  show(): void {
    const page = storage.currentRouteName;
    if (!NetworkRestoredBanner.isShow() || !page || page === 'LoginPage') return;
    shown = openOverlay(<NetworkRestoredView onReturn={returnToNetwork} onClose={NetworkRestoredBanner.hide} />, {
      position: 'bottom',
      passThrough: true,
    });
    NetworkRestoredBanner.hideShow();
  },
  hide(): void {
    if (shown) closeOverlay(shown);
    shown = undefined;
  },
  /** Hides the notice because the signal is lost again, and allows the next one. */
  takeBack(): void {
    if (!shown) return;
    NetworkRestoredBanner.hide();
    NetworkRestoredBanner.setShow();
  },
  setShow: (): void => storage.setToOnlineIsShow(true),
  hideShow: (): void => storage.setToOnlineIsShow(false),
  isShow: (): boolean => Boolean(storage.getToOnlineIsShow()),
};

/** Only the flag exists, not the banner: a lost signal is no reason to urge the user into offline mode. */
export const NoSignalBanner = {
  setShow: (): void => storage.setToOfflineIsShow(true),
  hideShow: (): void => storage.setToOfflineIsShow(false),
  isShow: (): boolean => Boolean(storage.getToOfflineIsShow()),
};
