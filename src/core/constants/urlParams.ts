import { EditionConfig } from '../edition';
import { BASE_URL } from '../env';
import { currentLanguage } from '../i18n';
import { storage } from '../session';
import { AppTheme } from '../theme';

interface UrlParam {
  key: string;
  value: unknown;
}

const hour = 3_600_000;

/** Fills the placeholders of a URL that the server configures. The caller's own values come first. */
export function processUrlParams<Address>(address: Address, params: UrlParam[] = []): Address | string {
  if (typeof address !== 'string') return address;
  const tenantId = storage.getTenantId();
  const { orgId, orgType } = storage.loadLocalConfig(tenantId) ?? {};
  const projectId = storage.loadProject(null, true);
  const now = Date.now();
  const clientType = EditionConfig.clientType();
  const appType = EditionConfig.appType();
  const { themeCode } = AppTheme;
  const standard: [string, unknown][] = [
    ['{host}', BASE_URL],
    ['{token}', storage.getLoginToken()],
    ['{tenantId}', tenantId],
    ['{orgId}', orgId || projectId],
    ['{orgType}', orgType || 'PROJECT'],
    ['{projectId}', projectId],
    ['{timestamp}', now],
    ['{ttDay}', Math.floor(now / hour / 24)],
    ['{ttHour}', Math.floor(now / hour)],
    ['{clientType}', clientType],
    ['{appType}', appType],
    ['{lang}', currentLanguage()],
    ['%7Btimestamp%7D', now],
    ['%7BclientType%7D', clientType],
    ['%7BappType%7D', appType],
    ['{themeCode}', themeCode],
    ['%7BthemeCode%7D', themeCode],
  ];
  // Fill in each of the caller's values once: from "{to{token}ken}" a new "{token}" appears, which must stay as it is.
  const values = [
    ...params.map(({ key, value }): [string, unknown] => [key, value]),
    ...standard.filter(([key]) => !params.some((param) => param.key === key)),
  ];
  return values.reduce<string>((text, [key, value]) => text.replaceAll(key, () => String(value ?? '')), address);
}
