/*
 * Gives message handlers one interface to the tree, attributes and drawings of an open model,
 * whether it is single or integrated. Each builder binds the ids of its file once, so later calls
 * need only the part or drawing that the page names. For drawings, it hands on a function that
 * requests a fresh token instead of a token fetched in advance.
 */
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getViewToken } from '#/services/documents';
import { getIntegrationToken } from '#/services/models';
import type { LoadedFile } from './load/loadedFile';
import type { PreviewProps } from './load/previewProps';
import {
  type ChosenPart,
  IntegrateTreeBuilder,
  ModelAttributePanel,
  ModelTreeBuilder,
  showModelAttribute,
} from './modelPanel';
import { openModelDrawing } from './openModelDrawing';

interface ModelDrawing {
  viewToken?: string;
  name: string;
  viewId: Id;
}

/** Functions for an open model that are used outside its page. */
export interface ModelParts {
  tree: ModelTreeBuilder | IntegrateTreeBuilder;
  /** Shows the attributes of the given part, or else of the element that the user tapped last. */
  showAttributes(part: ChosenPart, touched: { elementId?: Id; fileId?: Id }): void;
  showDrawing(drawing: ModelDrawing): void;
}

/**
 * The source is a union, and a variant without `uri` yields undefined, so its drawings get no
 * offline address.
 */
const addressOf = ({ source }: LoadedFile) => ('uri' in source ? source.uri : undefined);

export const partsOfModel = (file: PreviewProps, loaded: LoadedFile): ModelParts => {
  const { containerId = '', fileId = '', selectedFloor, fileName, modelDrawingPage } = file;
  // With `||`, an empty name in the metadata also gives way to the name from the props.
  const name = loaded.fileMeta?.fileName || fileName;
  const renewToken = () => getViewToken(containerId, fileId, loaded.revision);
  return {
    tree: new ModelTreeBuilder(containerId, fileId, name, loaded.revision, selectedFloor),
    // The last tap is not used here: the file is fixed, and the element has to come with the part.
    showAttributes: (part) => showModelAttribute(part, containerId, fileId, file.getExtraProperties?.(part)),
    showDrawing: ({ viewToken, name: title, viewId }) =>
      openModelDrawing(file.navigation, viewToken, title, viewId, '', addressOf(loaded), modelDrawingPage, renewToken),
  };
};

export const partsOfIntegration = (file: PreviewProps, loaded: LoadedFile): ModelParts => {
  const { containerId = '', integrateId = '', buildingName, modelDrawingPage } = file;
  // `tree` and `showDrawing` share this one object, so drawings are opened by the same tree that
  // received the page's data.
  const tree = new IntegrateTreeBuilder(containerId, integrateId, buildingName);
  const renewToken = async () => (await getIntegrationToken(integrateId, containerId)).data;
  return {
    tree,
    showAttributes: (part, touched) => {
      const { id, locateType, properties } = part;
      // If the page was opened for an element, it is chosen without a tap. Some pages name the file only after a tap.
      const elementId = part.elementId ?? touched.elementId;
      // Each id falls back on its own: a part with just E7, after a tap in F1, gives E7 in F1.
      const fileId = part.fileId ?? touched.fileId ?? '';
      const place = { projectId: storage.loadProject(), containerId, integrateId, fileId, isIntegration: true };
      // The order matters: a part with a `locateType` is shown by its `id` even if it also carries
      // properties. The tapped element counts only when both are missing.
      if (locateType) ModelAttributePanel.show(place, id, locateType);
      else if (properties) ModelAttributePanel.showOffline(properties);
      else ModelAttributePanel.show(place, elementId);
    },
    showDrawing: (drawing) =>
      tree.showModelDrawing(file.navigation, drawing, addressOf(loaded), modelDrawingPage, renewToken),
  };
};
