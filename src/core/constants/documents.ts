import { isDrawing } from '../fileTypes';

export const DOCTYPE_DRAWING = 0;
export const DOCTYPE_MODEL = 1;
export const DOCTYPE_DOC = 2;
export type DocType = typeof DOCTYPE_DRAWING | typeof DOCTYPE_MODEL | typeof DOCTYPE_DOC;

/** The type behind the word that a document module is set up with. */
export const toDocType = (word?: string | null): DocType =>
  word === 'MODEL' ? DOCTYPE_MODEL : word === 'DRAWING' ? DOCTYPE_DRAWING : DOCTYPE_DOC;

const stores: Record<DocType, string> = {
  [DOCTYPE_DRAWING]: '/construct-model/drawing',
  [DOCTYPE_MODEL]: '/construct-model/model',
  [DOCTYPE_DOC]: '/doc',
};
/** The base path of the store that keeps documents of a type. */
export const docTypeToBaseUrl = (type: DocType): string => stores[type];

/** Whether a document list lets the user choose files. */
export const DOC_CHOOSE_MODEL_NONE = 'none';
export const DOC_CHOOSE_MODEL_FILE = 'file';

/** The state of a file that is made ready for viewing; one without a state is ready. */
export const CONVERT_STATUS_CONVERTING = 'converting';
export const CONVERT_STATUS_FAILED = 'failed';
export const CONVERT_STATUS_SUCCESS = 'success';

export const DOC_MARKUP_LIST_TYPES = [
  { title: '全部批注', key: 'all' },
  { title: '我的批注', key: 'my' },
  { title: '@我的', key: '@me' },
] as const;

const mobileSuffix = '_For_Mobile';

/** Modules whose web side isn't just named without the suffix; `getWebCode` knows all others too. */
export const DOC_MODULE_CODE_MAPPING: Record<string, { webCode: string }> = {
  Tellan_Document_For_Mobile: { webCode: 'Tellan_Document' },
};

/** The web module that holds the rights and markups of a phone module. */
export const getWebCode = (moduleCode: string): string =>
  DOC_MODULE_CODE_MAPPING[moduleCode]?.webCode ??
  (moduleCode.endsWith(mobileSuffix) ? moduleCode.slice(0, -mobileSuffix.length) : moduleCode);

/** The phone module that belongs to a web module. */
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

/** How a module's document opens. */
export const getOpenType = (moduleCode?: string | null, fileName?: string | null) =>
  openTypes[moduleKind(moduleCode, fileName)];

/** What comments on a module's document are filed under. */
export const getSourceSubtype = (moduleCode?: string | null, fileName?: string | null) =>
  subtypes[moduleKind(moduleCode, fileName)];
