import { t } from '#/core/i18n';
import { TenantCustomConfig } from '../tenantConfig';

const topics = (module: string) => ({
  DATA: `${module}.data`,
  DESCRIPTION: `${module}.description`,
  DESCRIPTIONS: `${module}.descriptions`,
  RECTIFICATIONDESCRIPTION: `${module}.rectificationDescription`,
  RECTIFICATIONDESCRIPTIONS: `${module}.rectificationDescriptions`,
  FLAWLEVEL: `${module}.flawLevel`,
  LASTRECTIFICATIONDATE: `${module}.lastRectificationDate`,
});

/** Topics on which a picker of standard phrases tells the form's fields what was chosen. */
export const PSK_STD_DATA = {
  QUALITY: topics('standard.quality'),
  SAFETY: topics('standard.safety'),
  /** The phrases that a standard's text holds. */
  splitData: (text?: string | null): string[] =>
    (text ?? '')
      .split(/[;；\r\n]/)
      .map((phrase) => phrase.trim())
      .filter(Boolean),
};

export interface FlawLevel {
  key: string;
  name: string;
}

/** How serious a flaw is, where nobody has settled it otherwise. */
export const defaultLevels: readonly FlawLevel[] = [
  { key: 'GENERAL', name: t('一般') },
  { key: 'LARGER', name: t('较大') },
  { key: 'MAJOR', name: t('重大') },
];

/** The name of a hazard level. Older records may have one that is off the list by now. */
export const findFlawLevel = (
  key: string,
  fallback = '',
  levels: readonly FlawLevel[] = TenantCustomConfig.qualityCustomConfig().form.flawLevel,
): string => [...levels, ...defaultLevels].find((level) => level.key === key)?.name ?? fallback;
