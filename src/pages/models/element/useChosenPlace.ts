import { useRef } from 'react';
import { DOCTYPE_MODEL } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { useIsOpen } from '#/platform/useIsOpen';
import { PageType } from '#/preview/pageTypes';
import { Toast } from '#/widgets/overlay/Toast';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { confirmPlace } from './confirmPlace';
import { useElementSite } from './elementSite';
import type { ElementLayer, ShownFile } from './kinds';
import { chosenElement, chosenPoint, nextSelection, type Selection } from './place';

type Confirmation = Parameters<typeof confirmPlace>;

interface Options {
  context: Confirmation[0] & { versionId?: Id; baseUrl: string };
  field: Confirmation[2];
  shown: ShownFile;
  /** The name of the file, as its page shows it. */
  name?: string;
  layer?: ElementLayer;
}

/** The place that the user touches on the file, until the user confirms it. */
export function useChosenPlace({ context, field, shown, name, layer }: Options) {
  const { params, pageType, purpose, kind, versionId, baseUrl } = context;
  const { relevantFile = {}, relevantData = {} } = params;
  const selection = useRef<Selection>(purpose === 'edit' ? relevantFile : {});
  const site = useElementSite(versionId, relevantFile.buildingId ?? relevantData.buildingId);
  const isOpen = useIsOpen();

  const confirmElement = useOneAtATime(async () => {
    const { elementId } = selection.current;
    // A touch beside the building would otherwise remove the element that the form has. A separate button does that.
    if (purpose !== 'view' && !elementId) return Toast.info(t('请先选择构件'));
    const element = chosenElement({ ...relevantFile, name, baseUrl, workspaceId: versionId }, selection.current);
    // Offline, the form has no other way to learn the element's name.
    if (element.elementName) storage.saveElementName({ name: element.elementName, fileId: shown.fileId, elementId });
    const place = await site.find(selection.current);
    // If the user has left the page in the meantime, this would close other pages.
    if (isOpen()) confirmPlace(context, { ...element, ...place }, field, layer?.formParams());
  });
  const confirmPoint = () => {
    const needsPoint = pageType !== PageType.PAGE_TYPE_CHOOSE_MEASUREMENT;
    if (needsPoint && typeof selection.current.drawingPositionX !== 'number') return Toast.info(t('请先选择位置'));
    confirmPlace(context, chosenPoint({ ...relevantFile, name }, selection.current), field);
  };
  return {
    /** Sets the initial selection, once the page has loaded the file. */
    begin: (place: Selection) => {
      selection.current = place;
    },
    touch: (next: Selection) => {
      selection.current = nextSelection(selection.current, next);
    },
    /** Starts loading the places of elements before the user confirms one. */
    prepare: site.prepare,
    confirm: () => {
      const refusal = (layer ?? kind)?.refuse?.(selection.current.elementId ?? undefined);
      if (refusal) return Toast.info(refusal);
      if (shown.docType === DOCTYPE_MODEL) void confirmElement();
      else confirmPoint();
    },
  };
}
