import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AccountInfoCache } from '../account/accountCache';
import { getProjects } from '../projects';

const PAGE_SIZE = 20;

/** Keeps a copy of the tenant's projects, so that the list also works offline. */
export class ProjectInfoDownloader extends AccountInfoCache {
  /** Runs in the background. Errors are logged, and a page that fails to load keeps its earlier copy. */
  override async downloadProjectInfo(tenantId?: Id): Promise<void> {
    const tenant = tenantId ?? JSON.parse(storage.loadTenantInfo() || '{}').value?.tenantId;
    if (!tenant) return;
    let pages = 1;
    for (let page = 0; page < pages; page++) {
      try {
        const reply = await getProjects(page, PAGE_SIZE, tenant);
        if (page === 0) pages = reply?.data?.totalPages ?? 0;
        if (reply?.data?.content?.length) this.userHandler.update(`${tenant}_${page}`, JSON.stringify(reply));
      } catch (error) {
        logError('downloadProjectInfo', error);
      }
    }
  }
}
