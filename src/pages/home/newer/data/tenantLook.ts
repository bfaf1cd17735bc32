import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useState } from 'react';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { loadTenantSettings } from '#/services/tenant';
import { type EnterpriseProfile, getEnterpriseProfile } from '#/services/tenant/newHome';

interface TenantLook {
  theme: string;
  /** The tenant's own picture behind the headers. */
  imageUrl?: string;
}

const KEY = 'homeLook';
const plain: TenantLook = { theme: 'business' };

/** Applies the stored theme before the first page is drawn, because pages read the colours when they are drawn. */
const applyStoredLook = (): TenantLook => {
  const look = LocalDataCache.getData(KEY, plain);
  AppTheme.themeCode = look.theme;
  AppTheme.syncTheme();
  return look;
};

const lookOf = ({ mobileThemeSetting, mobileCustomHeaderAttachment: picture }: EnterpriseProfile): TenantLook => ({
  theme: mobileThemeSetting || plain.theme,
  imageUrl: (typeof picture === 'string' ? picture : picture?.url) || undefined,
});

/** The theme and the picture of the tenant: first the stored ones, then those from the server. */
export const useTenantLook = (): TenantLook => {
  const [look, setLook] = useState(applyStoredLook);
  useEffect(() => {
    let isOpen = true;
    const load = async () => {
      const tenantId = storage.getTenantId();
      const [profile] = await Promise.all([getEnterpriseProfile(), loadTenantSettings(tenantId)]);
      if (!isOpen) return;
      const next = lookOf(profile);
      LocalDataCache.setData(KEY, next, tenantId);
      setLook(next);
    };
    storage.syncTenantData = () => void load().catch((error: unknown) => logError('enterpriseProfile', error));
    storage.syncTenantData();
    return () => {
      isOpen = false;
      storage.syncTenantData = undefined;
    };
  }, []);
  const applyNewTheme = useCallback(() => {
    // Open a new home page, because the current one keeps its colours.
    if (look.theme !== AppTheme.themeCode) storage.gotoHomePageSimple();
  }, [look]);
  // Only when this page is on top, since a new home page closes all others, and the user may be filling in a form.
  useFocusEffect(applyNewTheme);
  return look;
};
