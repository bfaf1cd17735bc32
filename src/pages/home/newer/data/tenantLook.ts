import { useEffect, useState } from 'react';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { loadTenantSettings } from '#/services/tenant';
import { type EnterpriseProfile, getEnterpriseProfile } from '#/services/tenant/newHome';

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
    let isOpen = true;
    const load = async () => {
      const tenantId = storage.loadLastTenant();
      const [profile] = await Promise.all([getEnterpriseProfile(), loadTenantSettings(tenantId)]);
      if (!isOpen) return;
      const next = lookOf(profile);
      LocalDataCache.setData(KEY, next, tenantId);
      setLook(next);
      // Only a home that is drawn anew has the other colours.
      if (next.theme !== AppTheme.themeCode) storage.gotoHomePageSimple();
    };
    storage.syncTenantData = () => void load().catch((error: unknown) => logError('enterpriseProfile', error));
    storage.syncTenantData();
    return () => {
      isOpen = false;
      storage.syncTenantData = undefined;
    };
  }, []);
  return look;
};
