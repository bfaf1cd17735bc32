/*
 * Registers the people pickers as lazily loaded pages, together with the reducers that hold their
 * replies. The four ChoosePerson variants come from one module through a shared loader. Each
 * reducer's key must equal the slice name passed to it, because useAnswers reads the state by that
 * name.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';
import { answersReducer } from './answers';

const picker = lazyParts(() => import('./ChoosePersonPage'));

/** The people pickers that all features share. */
export const people = {
  pages: {
    UserListPage: lazyPage(() => import('./UserListPage')),
    OrgUserListPage: lazyPage(() => import('./OrgUserListPage')),
    ChoosePersonPage: picker('ChoosePersonPage'),
    ChoosePersonPageUnfold: picker('ChoosePersonPageUnfold'),
    ChoosePersonPageV5: picker('ChoosePersonPageV5'),
    ChoosePersonPageUnfoldV5: picker('ChoosePersonPageUnfoldV5'),
  },
  views: {},
  reducers: {
    userListReducer: answersReducer('userListReducer'),
    orgUserListReducer: answersReducer('orgUserListReducer'),
  },
} satisfies FeatureRegistry;
