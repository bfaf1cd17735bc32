import { getOpenType } from '#/core/constants';
import { fileExtension } from '#/core/fileTypes';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { FileOption } from '#/preview';
import { canPreview, type PreviewType } from '#/preview/previewTypes';
import type { DocPrivilege } from '#/services/documents';

export interface FileOptions extends FileOption {
  userPrivilege?: DocPrivilege;
  /** A markup that is shown on the file. */
  xdata?: string;
}

/** The file on show with what its menu reads. */
export interface PreviewedFile extends FileOptions {
  type: PreviewType;
  /** From the root of its store, once that is known. */
  filePath?: string;
}

/** Where the viewing of models is off, these go to the server that converts files. */
const converted = ['docx', 'doc', 'xlsx', 'xls', 'ppt', 'pptx', 'pdf', 'txt', 'jpg', 'jpeg', 'png', 'gif'];

/** What shows a file; nothing for one that only other apps can open. */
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
  // Only a viewer can show the place of a markup.
  if (downloads.includes(extension) && !xdata) return undefined;
  return !name || canPreview(extension ? `.${extension}` : name) ? type : undefined;
}
