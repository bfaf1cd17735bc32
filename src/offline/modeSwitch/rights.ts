import type { Id } from '#/core/ids';
import type { ModuleRecord } from '#/core/records';

/**
 * The user's rights, as far as the switch needs them. They are a layer above the offline store, so callers pass them
 * in.
 */
export interface Rights {
  loadAuthorities(projectId: Id, callback: (ok: boolean) => void, tenantId?: Id, useStored?: boolean): void;
  /** Whether the user may work offline in the project. */
  hasOfflineModule(): Promise<boolean>;
  getModuleInfoByCode(code?: string | null): ModuleRecord | undefined;
}
