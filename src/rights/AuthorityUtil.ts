import * as actionRights from './actionRights';
import * as moduleCodes from './moduleCodes';
import * as modules from './modules';
import * as persons from './persons';
import { predicates } from './predicates';
import * as projectAuthority from './projectAuthority';

/**
 * What the user may see and do in the current project, and what his menus and modules are. Of two equal names the later
 * one counts.
 */
export const AuthorityUtil = {
  ...actionRights,
  ...moduleCodes,
  ...modules,
  ...persons,
  ...projectAuthority,
  ...predicates,
};
