import { fileExtension } from '#/core/fileTypes';

/** What a preview shows. */
const PREVIEW_TYPES = {
  MODEL: 'model',
  MODEL_DRAWING: 'model_drawing',
  DRAWING: 'drawing',
  RELEVANT_MODEL: 'relevant_model',
  RELEVANT_DRAWING: 'relevant_drawing',
  INTEGRATION: 'integration',
  DOC: 'doc',
  PDF: 'pdf',
  WORD: 'word',
  PPT: 'ppt',
  XLS: 'xls',
  CUSTOM_URL: 'custom_url',
  MP4: 'mp4',
  IMG: 'image',
  KKFILE: 'kkfile',
} as const;

export type PreviewType = (typeof PREVIEW_TYPES)[keyof typeof PREVIEW_TYPES];

const { MODEL, DRAWING, RELEVANT_MODEL, RELEVANT_DRAWING } = PREVIEW_TYPES;
const fixed: PreviewType[] = ['integration', 'model_drawing', 'custom_url', 'kkfile'];

/** Customers whose server converts other formats name them in a function of the global object. */
const ownAnswer = (name: string, file: string): boolean | undefined => {
  const ask = (globalThis as unknown as Record<string, unknown>)[name];
  return typeof ask === 'function' ? Boolean(ask(file)) : undefined;
};

const isSupportDrawing = (extension = ''): boolean =>
  ownAnswer('isCustomSupportDrawing', extension) ?? /dwg/i.test(extension);

const isSupportModel = (fileName = ''): boolean =>
  ownAnswer('isCustomSupportModel', fileName) ?? /rvt|skp|3dm/.test(fileExtension(fileName));

/** By the ending of a file's name. */
const byEnding: [endings: RegExp, type: PreviewType][] = [
  [/^pdf$/, 'pdf'],
  [/doc/, 'word'],
  [/xls/, 'xls'],
  [/ppt/, 'ppt'],
  [/^(mp4|mov|m4v|webm)$/, 'mp4'],
  [/^(png|jpe?g|gif|webp|bmp)$/, 'image'],
];

const typeOfName = (name: string): PreviewType | undefined => {
  const extension = fileExtension(name);
  if (isSupportDrawing(extension)) return DRAWING;
  if (isSupportModel(name)) return MODEL;
  return byEnding.find(([endings]) => endings.test(extension))?.[1];
};

/** What shows a file, by its name and by where it was opened; a name without a known ending leaves it as it was. */
export const convertPreviewType = (type: PreviewType, fileName?: string | null): PreviewType => {
  if (fixed.includes(type) || !fileName) return type;
  const known = typeOfName(fileName);
  if (known === DRAWING && type === RELEVANT_DRAWING) return type;
  if (known === MODEL && type === RELEVANT_MODEL) return type;
  if (known) return known;
  return type === RELEVANT_DRAWING || type === RELEVANT_MODEL ? type : 'doc';
};

const packed = ['zip', 'rar', '7z', 'gz', 'tar', 'apk'];

/** What only holds other files is for other apps. For all else the server may have a page, whatever the client knows. */
export const canPreview = (name: string): boolean => !packed.includes(fileExtension(name));

/** Whether a file of that name is a model or a drawing. */
export const isBimFile = (name?: string): boolean => {
  const type = typeOfName(name ?? '');
  return type === MODEL || type === DRAWING;
};
