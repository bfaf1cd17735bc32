import { fileExtension } from '#/core/fileTypes';

/** Types of previews. */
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

/** Customers whose server converts other formats define a global function that recognises them. */
const customAnswer = (name: string, file: string): boolean | undefined => {
  const ask = (globalThis as unknown as Record<string, unknown>)[name];
  return typeof ask === 'function' ? Boolean(ask(file)) : undefined;
};

const isSupportDrawing = (extension = ''): boolean =>
  customAnswer('isCustomSupportDrawing', extension) ?? /dwg/i.test(extension);

const isSupportModel = (fileName = ''): boolean =>
  customAnswer('isCustomSupportModel', fileName) ?? /rvt|skp|3dm/.test(fileExtension(fileName));

/** Types by the extension of the file name. */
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

/**
 * Finds the type for a file from its name and from where it was opened. An unknown extension leaves the type unchanged.
 */
export const convertPreviewType = (type: PreviewType, fileName?: string | null): PreviewType => {
  if (fixed.includes(type) || !fileName) return type;
  const known = typeOfName(fileName);
  if (known === DRAWING && type === RELEVANT_DRAWING) return type;
  if (known === MODEL && type === RELEVANT_MODEL) return type;
  if (known) return known;
  return type === RELEVANT_DRAWING || type === RELEVANT_MODEL ? type : 'doc';
};

const packed = ['zip', 'rar', '7z', 'gz', 'tar', 'apk'];

/**
 * False for archives and packages. For all other files, the server may have a preview, even in formats that the client
 * does not know.
 */
export const canPreview = (name: string): boolean => !packed.includes(fileExtension(name));

/** True if the name belongs to a model or drawing. */
export const isBimFile = (name?: string): boolean => {
  const type = typeOfName(name ?? '');
  return type === MODEL || type === DRAWING;
};
