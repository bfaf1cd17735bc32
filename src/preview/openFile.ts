/*
 * Turns the parameters of a file list and the chosen file into those of the preview page.
 */
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { type BimFile, parseBimFileName } from '#/services/bimFiles';
import type { FileListParams } from './places';

type ListedFile = Partial<BimFile> & { fileId: Id; workspaceId?: Id };

/** Opens a drawing or model from a list, in the page that `previewPage` names. */
export const openFile = (navigation: MaybeNavigator, params: FileListParams, file: ListedFile): void => {
  // `docType` concerns the list alone, while callbacks such as `onChoose` travel on in `handedOn`.
  const { docType: _docType, previewPage, relevantData, ...handedOn } = params;
  const { fileId, buildingId, buildingName } = file;
  // The file's building is written after the spread, so it replaces the one the list was opened
  // with, even when it is undefined.
  storage.pushNext(navigation, previewPage, {
    ...handedOn,
    relevantData: { ...relevantData, buildingId, buildingName, isFromList: true },
    relevantFile: { ...file, name: parseBimFileName(file.name), kdocFileId: fileId, drawingKdocFileId: fileId },
  });
};
