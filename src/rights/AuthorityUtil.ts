import * as actionRights from './actionRights';
import * as moduleCodes from './moduleCodes';
import * as modules from './modules';
import * as persons from './persons';
import { predicates } from './predicates';
import * as projectAuthority from './projectAuthority';

/**
 * The user's rights, menus and modules in the current project. If two parts export the same name, the later one
 * applies.
 */
export const AuthorityUtil = {
  ...actionRights,
  ...moduleCodes,
  ...modules,
  ...persons,
  ...projectAuthority,
  ...predicates,
};
