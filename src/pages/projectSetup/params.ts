import type { Id } from '#/core/ids';

/** Of every page: the project that is set up, which need not be the one that the user stands in. */
export interface SetupParams {
  projectId: Id;
  tenantId: Id;
}
