import { fileExtension } from '#/core/fileTypes';
import { loadIcon } from '../icons/icons';

const kinds: Record<string, string[]> = {
  word: ['doc', 'docx', 'docm', 'dot', 'dotx', 'wps'],
  excel: ['xls', 'xlsx', 'xlsm', 'csv', 'et'],
  ppt: ['ppt', 'pptx', 'pps', 'ppsx', 'dps'],
  pdf: ['pdf'],
  text: ['txt', 'log', 'md', 'json', 'xml'],
  zip: ['zip', 'rar', '7z', 'tar', 'gz'],
  drawing: ['dwg', 'dxf', 'dwf'],
  model: ['rvt', 'rfa', 'ifc', 'nwd', 'nwc', 'skp', '3ds', 'fbx', 'obj', 'dgn'],
  image: ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp', 'heic', 'svg', 'tif', 'tiff'],
  video: ['mp4', 'mov', 'avi', 'wmv', 'mkv', 'flv', '3gp', 'm4v', 'mpg', 'webm', 'rmvb', 'swf'],
  audio: ['mp3', 'wav', 'm4a', 'aac', 'amr', 'wma'],
};
const kindOf = new Map(Object.entries(kinds).flatMap(([kind, endings]) => endings.map((ending) => [ending, kind])));

/** The icon for a file name or extension. */
export const fileIcon = (nameOrExtension: string | null | undefined) => {
  const extension = fileExtension(nameOrExtension) || (nameOrExtension ?? '').toLowerCase();
  return loadIcon(`file_${kindOf.get(extension) ?? 'unknown'}`);
};
