import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';

/** Parameters of every setup page. The project need not be the one in which the user works. */
export interface SetupParams {
  projectId: Id;
  tenantId: Id;
}

/** Properties of the pages that list the parts of a project. */
export interface SetupListProps {
  navigation: Navigator;
  route: { params: SetupParams };
}
