import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { LocalDataCache } from '#/services/localDataCache';
import { type EnterpriseProfile, getEnterpriseProfile } from '#/services/newHome';
import { presentPlace } from '#/services/tenant/place';

interface TenantLook {
  theme: string;
  /** A picture of the tenant's own behind the headers. */
  imageUrl?: string;
}

const KEY = 'homeLook';
const plain: TenantLook = { theme: 'business' };

/** Pages read the colours when they draw, so those of the last visit are there before the first of them. */
const applyKept = (): TenantLook => {
  const look = LocalDataCache.getData(KEY, plain);
  AppTheme.themeCode = look.theme;
  AppTheme.syncTheme();
  return look;
};

const lookOf = ({ mobileThemeSetting, mobileCustomHeaderAttachment: picture }: EnterpriseProfile): TenantLook => ({
  theme: mobileThemeSetting || plain.theme,
  imageUrl: (typeof picture === 'string' ? picture : picture?.url) || undefined,
});

/** How the tenant wants the home to look: as it was at the last visit, and soon as the server says. */
export const useTenantLook = (): TenantLook => {
  const [look, setLook] = useState(applyKept);
  useEffect(() => {
    const { check } = presentPlace();
    let isOpen = true;
    getEnterpriseProfile()
      .then((profile) => {
        if (!isOpen) return;
        check();
        const next = lookOf(profile);
        LocalDataCache.setData(KEY, next);
        setLook(next);
        // Only a home that is drawn anew has the other colours.
        if (next.theme !== AppTheme.themeCode) storage.gotoHomePageSimple();
      })
      .catch((error: unknown) => logError('enterpriseProfile', error));
    return () => {
      isOpen = false;
    };
  }, []);
  return look;
};
