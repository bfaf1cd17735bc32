import { EditionConfig } from '#/core/edition';

/** Forms take phrases, levels and deadlines from the standards of what is checked. */
export const { useStandardDefaultSetting: hasStandards } = EditionConfig;
