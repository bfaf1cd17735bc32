import type { Navigator } from '#/core/session';
import { DocEntry } from '#/preview';
import { isBimFile } from '#/preview/previewTypes';
import type { Markup } from '#/services/markups';
import type { MarkupDocument } from './target';

/** Only the viewers of drawings and models can show marked places. */
export const canShowPlace = ({ type, name }: MarkupDocument): boolean =>
  type === 'integration' || isBimFile(name ?? undefined);

/** Opens the document, and shows the marked place if the viewer can do that. */
export const openMarkedPlace = (navigation: Navigator, document: MarkupDocument, { xdata }: Markup): void => {
  const { modelVersionId, fileId, name, versionIndex, integrateId, sourceId, moduleCode, baseUrl, projectId } =
    document;
  const options = {
    containerId: modelVersionId,
    fileId: fileId ?? undefined,
    name: name ?? undefined,
    versionIndex: versionIndex ?? undefined,
    integrateId: integrateId ?? undefined,
    sourceId: sourceId ?? undefined,
    moduleCode,
    baseUrl,
    projectId,
  };
  DocEntry.docFilePreview(navigation, options, document.type, canShowPlace(document) ? xdata : undefined);
};
