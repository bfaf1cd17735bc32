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

/** Events by which a picker for standard phrases notifies the fields of the form. */
export const PSK_STD_DATA = {
  QUALITY: topics('standard.quality'),
  SAFETY: topics('standard.safety'),
  /** Splits the text of a standard into its phrases. */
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

/** Severity levels of a flaw, unless configured otherwise. */
export const defaultLevels: readonly FlawLevel[] = [
  { key: 'GENERAL', name: t('一般') },
  { key: 'LARGER', name: t('较大') },
  { key: 'MAJOR', name: t('重大') },
];

/** Returns the name of a hazard level. Older records may have a level that is no longer in the list. */
export const findFlawLevel = (
  key: string,
  fallback = '',
  levels: readonly FlawLevel[] = TenantCustomConfig.qualityCustomConfig().form.flawLevel,
): string => [...levels, ...defaultLevels].find((level) => level.key === key)?.name ?? fallback;
