import type { Id } from '#/core/ids';
import type { ModuleRecord } from '#/core/records';

/** What the switch asks of the user's rights. They stand above the offline store, so callers hand them over. */
export interface Rights {
  loadAuthorities(projectId: Id, callback: (ok: boolean) => void, tenantId?: Id, useStored?: boolean): void;
  /** Whether the user may work offline in the project. */
  hasOfflineModule(): Promise<boolean>;
  getModuleInfoByCode(code?: string | null): ModuleRecord | undefined;
}
