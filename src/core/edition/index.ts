import { appType } from '../env';
import { customerSets } from './customerSets';
import { type Edition, standardEdition } from './standardEdition';

export type { Edition } from './standardEdition';

/** The settings of this edition: the standard ones, replaced by those of the customer. */
export const EditionConfig: Edition = { ...standardEdition, ...customerSets[appType()] };
