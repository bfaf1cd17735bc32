import { isDrawing } from '../fileTypes';

export const DOCTYPE_DRAWING = 0;
export const DOCTYPE_MODEL = 1;
export const DOCTYPE_DOC = 2;
export type DocType = typeof DOCTYPE_DRAWING | typeof DOCTYPE_MODEL | typeof DOCTYPE_DOC;

/** Converts the type in the configuration of a document module. */
export const toDocType = (word?: string | null): DocType =>
  word === 'MODEL' ? DOCTYPE_MODEL : word === 'DRAWING' ? DOCTYPE_DRAWING : DOCTYPE_DOC;

const stores: Record<DocType, string> = {
  [DOCTYPE_DRAWING]: '/construct-model/drawing',
  [DOCTYPE_MODEL]: '/construct-model/model',
  [DOCTYPE_DOC]: '/doc',
};
/** Base path of the API for documents of a type. */
export const docTypeToBaseUrl = (type: DocType): string => stores[type];

/** Whether the user can select files in a document list. */
export const DOC_CHOOSE_MODEL_NONE = 'none';
export const DOC_CHOOSE_MODEL_FILE = 'file';

/** Conversion state of a file for the viewer. A file without a state needs no conversion. */
export const CONVERT_STATUS_CONVERTING = 'converting';
export const CONVERT_STATUS_FAILED = 'failed';
export const CONVERT_STATUS_SUCCESS = 'success';

export const DOC_MARKUP_LIST_TYPES = [
  { title: '全部批注', key: 'all' },
  { title: '我的批注', key: 'my' },
  { title: '@我的', key: '@me' },
] as const;

const mobileSuffix = '_For_Mobile';

/** Only the modules whose web module has another name than the one without the suffix. `getWebCode` handles all. */
export const DOC_MODULE_CODE_MAPPING: Record<string, { webCode: string }> = {
  Tellan_Document_For_Mobile: { webCode: 'Tellan_Document' },
};

/** The web module that holds the rights and markups of a phone module. */
export const getWebCode = (moduleCode: string): string =>
  DOC_MODULE_CODE_MAPPING[moduleCode]?.webCode ??
  (moduleCode.endsWith(mobileSuffix) ? moduleCode.slice(0, -mobileSuffix.length) : moduleCode);

/** The phone module that corresponds to a web module. */
export const getMobileCode = (moduleCode: string): string =>
  moduleCode.endsWith(mobileSuffix) ? moduleCode : `${moduleCode}${mobileSuffix}`;

type ModuleKind = 'model' | 'drawing' | 'document' | 'integration' | 'other';

function moduleKind(moduleCode: string | null | undefined, fileName: string | null | undefined): ModuleKind {
  if (!moduleCode) return 'other';
  if (moduleCode.endsWith('_Model_For_Mobile')) return 'model';
  if (moduleCode.endsWith('_Drawing_For_Mobile')) return !fileName || isDrawing(fileName) ? 'drawing' : 'document';
  if (moduleCode === 'Tellan_Document_For_Mobile' || moduleCode.endsWith('_Material_For_Mobile')) return 'document';
  return moduleCode.endsWith('_Model_View_For_Mobile') ? 'integration' : 'other';
}

const openTypes = {
  model: 'model',
  drawing: 'drawing',
  document: 'doc',
  integration: 'integration',
  other: 'doc',
} as const;
const subtypes = {
  model: 'model',
  drawing: 'drawn',
  document: 'document',
  integration: 'integrating.model',
  other: '',
} as const;

/** How a document of the module is opened. */
export const getOpenType = (moduleCode?: string | null, fileName?: string | null) =>
  openTypes[moduleKind(moduleCode, fileName)];

/** The category under which comments on a document of the module are stored. */
export const getSourceSubtype = (moduleCode?: string | null, fileName?: string | null) =>
  subtypes[moduleKind(moduleCode, fileName)];
