import { getOpenType } from '#/core/constants';
import { fileExtension } from '#/core/fileTypes';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { FileOption } from '#/preview';
import { canPreview, type PreviewType } from '#/preview/previewTypes';
import type { DocPrivilege } from '#/services/documents';

export interface FileOptions extends FileOption {
  userPrivilege?: DocPrivilege;
  /** The markup that is shown on the file. */
  xdata?: string;
}

/** A previewed file, with the data for its menu. */
export interface PreviewedFile extends FileOptions {
  type: PreviewType;
  /** The path from the root of the store, once it is loaded. */
  filePath?: string;
}

/** File types that a conversion server shows if the tenant has disabled the model viewer. */
const converted = ['docx', 'doc', 'xlsx', 'xls', 'ppt', 'pptx', 'pdf', 'txt', 'jpg', 'jpeg', 'png', 'gif'];

/** The type of viewer for a file. Undefined if only other apps can open it. */
export function viewerOf(
  { integrateId, name = '', xdata }: FileOptions,
  moduleCode = '',
  suffix = '',
): PreviewType | undefined {
  const type = integrateId ? 'integration' : getOpenType(moduleCode, name);
  if (type === 'integration') return type;
  const { enable, supports = [], downloads = [] } = TenantCustomConfig.commonCustomConfig().vistrel ?? {};
  const extension = suffix.toLowerCase() || fileExtension(name);
  if (enable === false && [...converted, ...supports].includes(extension)) return 'kkfile';
  // The place of a markup can be shown only in a viewer.
  if (downloads.includes(extension) && !xdata) return undefined;
  return !name || canPreview(extension ? `.${extension}` : name) ? type : undefined;
}
