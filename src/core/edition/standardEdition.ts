import { type EditionMembers, standardMembers } from './members';
import { commonConfigData } from './modules/common';
import { planConfigData } from './modules/plan';
import { qualityConfigData } from './modules/quality';
import { safetyConfigData } from './modules/safety';

/** Default configurations of the modules, made from the answers of the edition that they are given. */
const builders = { commonConfigData, planConfigData, qualityConfigData, safetyConfigData };

export type Edition = EditionMembers & typeof builders;

export const standardEdition: Edition = { ...standardMembers, ...builders };
