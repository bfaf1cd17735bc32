import { appType } from '../env';
import { customerSets } from './customerSets';
import { type Edition, standardEdition } from './standardEdition';

export type { Edition } from './standardEdition';

/** What differs between editions: the standard answers, replaced name by name by those of the customer. */
export const EditionConfig: Edition = { ...standardEdition, ...customerSets[appType()] };
