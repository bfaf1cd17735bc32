/*
 * Opens what an attachment of a task points to, choosing by the first field that is filled:
 * objectId, then linkUrl, then extData. A link selects its record page by the moduleCode in its
 * query, while a folder is described by JSON text and opens in the document page. If none of the
 * fields is filled, or the target is not recognised, nothing opens.
 */
import { toDocType } from '#/core/constants';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { DocEntry } from '#/preview';
import { openWithRights } from '#/rights/messages/openPage';
import { getModuleInfoByCode } from '#/rights/modules';
import type { TaskAttachment } from '#/services/tasks';

interface DocumentFolder {
  folder?: boolean;
  fileId?: string;
  moduleCode?: string;
  parentId?: string;
  versionId?: string;
}

type Link = Record<string, string>;

/** The user may not have opened the module yet, so load its rights first. */
const periodic =
  (moduleCode: string, isMonth: boolean) =>
  ({ id, state }: Link, name?: string) =>
    void openWithRights(null, { moduleCode }, 'SeasonInspectionProblemListPage', { id, state, isMonth, name });

/** The records that a link can open, by the code of their module. */
const openers: Record<string, (link: Link, name?: string) => void> = {
  Tellan_Construction_Log_Detail: ({ id }, title) => {
    const module = { moduleCode: 'Tellan_Construction_Log_For_Mobile' };
    void openWithRights(null, module, 'ConstructionLogDetailPage', { id, title });
  },
  Tellan_Quarterly_Inspection_Detail: periodic('Tellan_Quarterly_Inspection_For_Mobile', false),
  Tellan_Monthly_Inspection_Detail: periodic('Tellan_Monthly_Inspection_For_Mobile', true),
};

function openLink(link: string, name?: string): void {
  // Parts without '=' are dropped. 'x?moduleCode=A&id=5&z' leaves two pairs, which become {
  // moduleCode: 'A', id: '5' }. A link without '?' gives an empty object and opens nothing.
  const pairs = (link.split('?')[1] ?? '').split('&').filter((pair) => pair.includes('='));
  const values = Object.fromEntries(pairs.map((pair) => pair.split('=')));
  const { moduleCode = '' } = values;
  // The own-property check keeps a code such as 'constructor' from finding an inherited member of
  // the object.
  if (Object.hasOwn(openers, moduleCode)) openers[moduleCode]?.(values, name);
}

function openFolder(text: string): void {
  let place: DocumentFolder;
  try {
    // Object() turns a parsed null into an empty object, which can be destructured and then stops
    // at the folder check. Text that is not JSON is logged and ignored.
    place = Object(JSON.parse(text));
  } catch (error) {
    logError('content of a task', error);
    return;
  }
  const { folder, fileId, moduleCode = '', parentId, versionId } = place;
  if (!folder || !versionId) return;
  const own = getModuleInfoByCode(moduleCode);
  // A code without a module of its own is tried again with the suffix, so 'A' is looked up as
  // 'A_For_Mobile'.
  const module = own?.code ? own : getModuleInfoByCode(`${moduleCode}_For_Mobile`);
  // Without a module or its extData, both values are undefined and the page is still opened.
  const { baseUrl, type } = Object(module?.extData);
  storage.pushNext(null, 'SimpleDocEntryPage', {
    item: { baseUrl, versionItem: { docId: parentId, versionId }, docType: toDocType(type), moduleCode: module?.code },
    taskExt: { fileId, from: 'task' },
  });
}

/** Opens the subject of a task: a stored file, a record of another module, or a folder of documents. */
export function openRelated({ objectId, name, extension, linkUrl, extData }: TaskAttachment): void {
  if (objectId) {
    // Without a stored extension, the text after the last dot of the name is used: 'plan.v2.pdf'
    // gives 'pdf'.
    const ending = extension ?? name?.split('.').at(-1);
    DocEntry.attachmentFilePreview(null, { file: { objectId, name, extension: ending } });
  } else if (linkUrl) openLink(linkUrl, name);
  else if (extData) openFolder(extData);
}
