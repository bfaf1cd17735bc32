/**
 * Tells the type of a file from its name alone, without looking at the content. `fileExtension`
 * cuts off the ending in lower case, and both the MIME lookup and the yes-or-no checks build on
 * it. Keys of this table must therefore be lower case and without a dot, or no name would ever
 * match them.
 */
const mimeTypes: Record<string, string> = {
  apk: 'application/vnd.android.package-archive',
  avi: 'video/x-msvideo',
  bmp: 'image/bmp',
  csv: 'text/csv',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  dwg: 'image/vnd.dwg',
  dxf: 'image/vnd.dxf',
  gif: 'image/gif',
  heic: 'image/heic',
  htm: 'text/html',
  html: 'text/html',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  json: 'application/json',
  m4a: 'audio/mp4',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  rar: 'application/vnd.rar',
  svg: 'image/svg+xml',
  txt: 'text/plain',
  wav: 'audio/wav',
  webm: 'video/webm',
  webp: 'image/webp',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  xml: 'text/xml',
  zip: 'application/zip',
};

/** Returns the lower-case extension of a file name, path or URL without query. Empty if there is none. */
export const fileExtension = (name: string | null | undefined): string =>
  /\.([^./\\]+)$/.exec(name ?? '')?.[1]?.toLowerCase() ?? '';

/**
 * "Plan.PDF" gives "pdf" and so "application/pdf". A missing name or an unlisted extension gives
 * the general binary type.
 */
export const getMimeType = (name: string | null | undefined): string =>
  mimeTypes[fileExtension(name)] ?? 'application/octet-stream';

/**
 * True for dwg only; a dxf file has a MIME type above but does not count here.
 */
export const isDrawing = (name: string | null | undefined): boolean => fileExtension(name) === 'dwg';
export const isPDF = (name: string | null | undefined): boolean => fileExtension(name) === 'pdf';
/**
 * Query and fragment go first: "a.pdf?v=1" would otherwise have the extension "pdf?v=1".
 */
export const isPDFAddress = (address: string): boolean => isPDF(address.replace(/[?#].*/, ''));
export const isWord = (name: string | null | undefined): boolean => ['doc', 'docx'].includes(fileExtension(name));
