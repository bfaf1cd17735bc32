import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';

/** Of every page: the project that is set up, which need not be the one that the user stands in. */
export interface SetupParams {
  projectId: Id;
  tenantId: Id;
}

/** Of the lists of a project's parts. */
export interface SetupListProps {
  navigation: Navigator;
  route: { params: SetupParams };
}
