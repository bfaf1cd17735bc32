import { type EditionMembers, standardMembers } from './members';
import { commonConfigData } from './modules/common';
import { planConfigData } from './modules/plan';
import { qualityConfigData } from './modules/quality';
import { safetyConfigData } from './modules/safety';

/** Functions that build a module's default configuration from the settings of an edition. */
const builders = { commonConfigData, planConfigData, qualityConfigData, safetyConfigData };

export type Edition = EditionMembers & typeof builders;

export const standardEdition: Edition = { ...standardMembers, ...builders };
