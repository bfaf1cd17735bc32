import { EditionConfig } from '#/core/edition';

/** Forms take phrases, levels and deadlines from the standards of what is checked. */
export const { useStandardDefaultSetting: hasStandards } = EditionConfig;

/** Where fields hear that the same things were checked as before: their phrases are offered anew, and all else stays. */
export const checkedAgain = (topic: string): string => `${topic}.again`;
