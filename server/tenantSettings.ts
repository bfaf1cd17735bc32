import type { Context } from './context';
import { featureSettings } from './data/features';
import { tenants } from './data/tenants';

const platform = '0';
const mobileSettings = 'Tellan_Mobile_Custom_Config';
const updateSettings = 'Tellan_Mobile_Config';

/** Saved settings as JSON, by tenant and name. */
const texts = () =>
  new Map([
    [`${platform} ${updateSettings}`, '{}'],
    ...tenants.map((one): [string, string] => [
      `${one.id} ${mobileSettings}`,
      JSON.stringify({ ...one.mobileSettings, ...featureSettings(one.id) }),
    ]),
  ]);

/** Whether a request concerns the settings of the whole platform. */
export const isForPlatform = (context: Context) => context.tenantId === platform;

/** Access to the settings that the request's tenant has saved under a name. */
export function savedSettings(context: Context, name: string) {
  const all = context.state.of(texts);
  const key = `${isForPlatform(context) ? platform : context.member.tenantId} ${name}`;
  return {
    read: () => all.get(key),
    write: (text: string) => void all.set(key, text),
    remove: () => void all.delete(key),
  };
}

interface FormSettings {
  form?: { site?: { show?: boolean; require?: boolean } };
}

/**
 * The check for a bill's building, if the tenant's form requires one. The setting for quality also applies to safety,
 * unless safety has its own.
 */
export function buildingIfAsked(context: Context, key: 'quality' | 'safety'): [field: string, message: string][] {
  const settings = JSON.parse(savedSettings(context, mobileSettings).read() ?? '{}') as Record<string, FormSettings>;
  const siteOf = (name: string) => settings[`${name}Config`]?.form?.site;
  const { show, require } = siteOf(key) ?? siteOf('quality') ?? { show: true, require: true };
  return show && require ? [['buildingId', '您还未选择部位！']] : [];
}
