/*
 * Registers the people pickers as lazily loaded pages, together with the reducers that keep their
 * answers.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { answersReducer } from './answers';

/**
 * A type-only import, so naming the exports here does not load the module.
 */
type PickerName = keyof typeof import('./ChoosePersonPage');

/**
 * lazyPage is given a module with a default export, so the named page is wrapped as one.
 */
const picker = (name: PickerName) => lazyPage(async () => ({ default: (await import('./ChoosePersonPage'))[name] }));

/** The pages on which every feature lets its user choose people. */
export const people: FeatureRegistry = {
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
};
