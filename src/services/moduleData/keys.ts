/** The key for lists and details that have no key of their own. */
export const moduleKey = 'BaseAction';
/** @public */
export const detailModuleKey = 'BaseDetailAction';

/** Changes after every successful commit; lists that watch it load again. */
export const moduleUpdateKey = 'BaseUpdateAction';
