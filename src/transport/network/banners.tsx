import { hasUnsentInput } from '#/core/openForms';
import { storage } from '#/core/session';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { NetworkRestoredView } from './NetworkRestoredView';
import { OfflineStateUtil } from './OfflineStateUtil';

/** Who stands on one of these has not entered a project yet, or answers a record there. */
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
  // A new home takes every notice away, so this one comes after it.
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
  /** The signal has gone again: what the notice says is no longer so, until the next one. */
  takeBack(): void {
    if (!shown) return;
    NetworkRestoredBanner.hide();
    NetworkRestoredBanner.setShow();
  },
  setShow: (): void => storage.setToOnlineIsShow(true),
  hideShow: (): void => storage.setToOnlineIsShow(false),
  isShow: (): boolean => Boolean(storage.getToOnlineIsShow()),
};

/** Only its permission exists: a lost signal is no reason to push the user into the offline state. */
export const NoSignalBanner = {
  setShow: (): void => storage.setToOfflineIsShow(true),
  hideShow: (): void => storage.setToOfflineIsShow(false),
  isShow: (): boolean => Boolean(storage.getToOfflineIsShow()),
};
