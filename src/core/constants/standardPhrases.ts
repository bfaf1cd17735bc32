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

/** The name of a hazard level. */
export const findFlawLevel = (key: string, fallback = ''): string =>
  TenantCustomConfig.qualityCustomConfig().form.flawLevel.find((level) => level.key === key)?.name ?? fallback;
