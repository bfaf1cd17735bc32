import { DOCTYPE_DRAWING, DOCTYPE_MODEL } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { BillTypeCode } from '#/services/bills';
import { PageType, type PageTypeName } from './pageTypes';

/** A point on a drawing. */
export interface DrawingPoint {
  drawingKdocFileId?: Id | null;
  drawingName?: string | null;
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
  [member: string]: unknown;
}

/** The camera position from which an element was viewed, and the point on it. */
export interface Marker {
  position?: unknown;
  positionCoordinate?: unknown;
}

/** An element of a model. */
export interface ModelElement {
  kdocFileId?: Id | null;
  elementId?: Id | null;
  elementName?: string | null;
  buildingId?: Id | null;
  buildingName?: string | null;
  markerInfo?: Marker | null;
  [member: string]: unknown;
}

interface IntegratedPlace extends Marker {
  baseUrl?: string;
  containerId?: Id;
  integrateId?: Id;
  elementId?: Id;
  versionId?: Id;
}

/** Loads the records that are already marked on a drawing or model. */
type LoadDots = (projectId: Id, fileId: Id) => Promise<{ data?: unknown[]; filterList?: unknown[] }>;

/** For pages that handle the chosen place themselves. They also close the chooser's pages. */
export interface Chooser {
  bimFileChooseCallback?: (
    place: object | undefined,
    word: string,
    /** The pages that are open, so that the callback can close them. */
    closing: {
      navigation?: MaybeNavigator;
      pageType?: PageTypeName;
      isChange?: boolean;
      baseUrl?: string;
      workspaceId?: Id;
      containerId?: Id;
      versionIndex?: Id;
    },
  ) => void;
  loadDotsData?: LoadDots | null;
  onDotClick?: (dot: object, dots: object[]) => void;
}

/** Initial values of a new record. */
export interface CreateExtra {
  qualityType?: string | { code: string };
  /** Called instead of opening the form. */
  onCreate?: (place: object, createExtra: object) => void;
}

/** Callbacks of the chooser, and further members for the context of the opened pages. */
type Options = Chooser & Record<string, unknown>;

const pages = { [DOCTYPE_MODEL]: 'RelevantModlePage', [DOCTYPE_DRAWING]: 'RelevantBlueprintPage' } as const;
type PlaceDocType = keyof typeof pages;

const LATEST_FILES = 'RelevantFileListView';
const FILES_OF_ALL_VERSIONS = 'BimFileHistoryVersionTreePage';

interface Choice {
  docType: PlaceDocType;
  /** The file with the place that was chosen before. Without it, the user first chooses a file. */
  file?: DrawingPoint | ModelElement;
  /** Page types for a first choice and for changing it. */
  types: [create: PageTypeName, edit: PageTypeName];
  context?: object;
  createExtra?: CreateExtra;
  options?: Options;
  list?: PageName;
}

const choose = (navigation: MaybeNavigator, choice: Choice): void => {
  const { docType, file, types, context, createExtra, options = {}, list = LATEST_FILES } = choice;
  const { bimFileChooseCallback, loadDotsData, onDotClick, ...more } = options;
  const relevantData = { pageType: types[file ? 1 : 0], ...context, ...more };
  const params = { relevantData, createExtra, bimFileChooseCallback, loadDotsData, onDotClick };
  const previewPage = pages[docType];
  if (file) storage.pushNext(navigation, previewPage, { ...params, relevantFile: file });
  else storage.pushNext(navigation, list, { ...params, docType, previewPage });
};

const qualityTypes: Choice['types'] = [PageType.PAGE_TYPE_NEW_QUALITY, PageType.PAGE_TYPE_EDIT_QUALITY];
const safetyTypes: Choice['types'] = [PageType.PAGE_TYPE_NEW_SECURITY, PageType.PAGE_TYPE_EDIT_SECURITY];
const equipmentTypes: Choice['types'] = [PageType.PAGE_TYPE_NEW_EQUIPMENT, PageType.PAGE_TYPE_EDIT_EQUIPMENT];

const drawing = (point?: DrawingPoint | null): Pick<Choice, 'docType' | 'file'> => ({
  docType: DOCTYPE_DRAWING,
  file: point?.drawingKdocFileId ? { ...point, name: point.drawingName } : undefined,
});

const model = (element?: ModelElement | null): Pick<Choice, 'docType' | 'file' | 'context'> => ({
  docType: DOCTYPE_MODEL,
  file: element?.elementId ? element : undefined,
  context: { buildingId: element?.buildingId, buildingName: element?.buildingName },
});

const chooseBlueprint =
  (list?: PageName) =>
  (navigation: MaybeNavigator, point?: DrawingPoint | null, createExtra?: CreateExtra, options?: Options): void =>
    choose(navigation, { ...drawing(point), types: qualityTypes, createExtra, options, list });

const chooseElement =
  (list?: PageName) =>
  (
    navigation: MaybeNavigator,
    element?: ModelElement | null,
    selectedSegment?: unknown,
    createExtra?: CreateExtra,
    options?: Options,
  ): void => {
    const { context, ...chosen } = model(element);
    choose(navigation, {
      ...chosen,
      context: { ...context, selectedSegment },
      types: qualityTypes,
      createExtra,
      options,
      list,
    });
  };

type Step = 'rectify' | 'review';

/**
 * Opens drawings and models to choose or show a place in them. The choice is passed to `storage.bimFileChooseCallback`,
 * unless the caller passes its own callback.
 */
export const BimFileEntry = {
  PageType,

  chooseBlueprintFromQualityNew: chooseBlueprint(),
  chooseModelFromQualityNew: chooseElement(),
  /** The same, but with the files of all versions. */
  chooseBlueprintFromDesignCheck: chooseBlueprint(FILES_OF_ALL_VERSIONS),
  chooseModelFromDesignCheck: chooseElement(FILES_OF_ALL_VERSIONS),

  chooseBlueprintFromSecurityNew(
    navigation: MaybeNavigator,
    drawingKdocFileId?: Id | null,
    drawingName?: string | null,
    drawingPositionX?: number | null,
    drawingPositionY?: number | null,
    createExtra?: CreateExtra,
  ): void {
    const point = { drawingKdocFileId, drawingName, drawingPositionX, drawingPositionY };
    choose(navigation, { ...drawing(point), types: safetyTypes, createExtra });
  },

  chooseModelFromSecurityNew(
    navigation: MaybeNavigator,
    kdocFileId?: Id | null,
    elementId?: Id | null,
    buildingId?: Id | null,
    buildingName?: string | null,
    markerInfo?: Marker | null,
    selectedSegment?: unknown,
    createExtra?: CreateExtra,
  ): void {
    const { context, ...chosen } = model({ kdocFileId, elementId, buildingId, buildingName, markerInfo });
    choose(navigation, { ...chosen, context: { ...context, selectedSegment }, types: safetyTypes, createExtra });
  },

  chooseModelFromFacilityNew(
    navigation: MaybeNavigator,
    kdocFileId?: Id | null,
    elementId?: Id | null,
    buildingId?: Id | null,
    buildingName?: string | null,
    markerInfo?: Marker | null,
  ): void {
    const element = { kdocFileId, elementId, buildingId, buildingName, markerInfo };
    choose(navigation, { ...model(element), types: equipmentTypes });
  },

  /**
   * With `isFormField`, chooses a point for a form's drawing field, which can be removed again. Otherwise, places the
   * point of a measurement.
   */
  chooseBlueprintFromMeasurementNew(
    navigation: MaybeNavigator,
    drawingKdocFileId?: Id | null,
    name?: string | null,
    drawingPositionX?: number | null,
    drawingPositionY?: number | null,
    isFormField = false,
    loadDotsData: LoadDots | null = null,
  ): void {
    const point = name ? { drawingKdocFileId, drawingName: name, drawingPositionX, drawingPositionY } : undefined;
    const { PAGE_TYPE_CHOOSE_MEASUREMENT: field, PAGE_TYPE_NEW_MEASUREMENT: create } = PageType;
    choose(navigation, {
      ...drawing(point),
      types: isFormField ? [field, field] : [create, PageType.PAGE_TYPE_EDIT_MEASUREMENT],
      context: isFormField ? { needDelete: !!name } : undefined,
      options: isFormField ? undefined : { loadDotsData },
    });
  },

  /** Lets the user choose another file than the one on the current page. */
  chooseModel(
    navigation: MaybeNavigator,
    page: PageName,
    relevantData: object & { pageType: PageTypeName },
    createExtra?: CreateExtra,
    chooser?: Chooser,
  ): void {
    const { pageType, ...context } = relevantData;
    const docType = page === pages[DOCTYPE_DRAWING] ? DOCTYPE_DRAWING : DOCTYPE_MODEL;
    choose(navigation, { docType, types: [pageType, pageType], context, createExtra, options: { ...chooser } });
  },

  showBlueprintFromDetail(
    navigation: MaybeNavigator,
    drawingKdocFileId?: Id | null,
    name?: string | null,
    drawingPositionX?: number | null,
    drawingPositionY?: number | null,
    pageType: PageTypeName = PageType.PAGE_TYPE_DETAIL,
    loadDotsData?: LoadDots | null,
  ): void {
    storage.pushNext(navigation, pages[DOCTYPE_DRAWING], {
      relevantData: { pageType },
      relevantFile: { drawingKdocFileId, name: name ?? undefined, drawingPositionX, drawingPositionY },
      loadDotsData,
    });
  },

  showModelFromDetail(
    navigation: MaybeNavigator,
    kdocFileId?: Id | null,
    elementId?: Id | null,
    position?: unknown,
    positionCoordinate?: unknown,
  ): void {
    storage.pushNext(navigation, pages[DOCTYPE_MODEL], {
      relevantData: { pageType: PageType.PAGE_TYPE_DETAIL },
      relevantFile: { kdocFileId, elementId, markerInfo: { position, positionCoordinate } },
    });
  },

  /** Shows an element of an integrated model. */
  showIntegrationModelFromDetail(navigation: MaybeNavigator, place: IntegratedPlace): void {
    const { baseUrl, containerId, integrateId, elementId, position, positionCoordinate, versionId } = place;
    storage.pushNext(navigation, 'RelevantIntegrateModelPage', {
      relevantData: { pageType: PageType.PAGE_TYPE_DETAIL, baseUrl },
      relevantFile: {
        workspaceId: containerId,
        versionIndex: versionId,
        elementId,
        integrateId,
        name: ' ',
        markerInfo: { position, positionCoordinate },
      },
      readOnly: true,
    });
  },

  /** Opens a drawing of a version that is stored on the device. */
  showBlueprintOfflinePage(
    navigation: MaybeNavigator,
    pageType: PageTypeName,
    drawingKdocFileId: Id,
    name?: string,
    workspaceId?: Id,
    baseUrl?: string,
  ): void {
    storage.pushNext(navigation, pages[DOCTYPE_DRAWING], {
      relevantData: { pageType, baseUrl },
      relevantFile: { drawingKdocFileId, name, workspaceId },
    });
  },

  /** The same for a model. */
  toModelOfflinePreview(
    navigation: MaybeNavigator,
    pageType: PageTypeName,
    kdocFileId: Id,
    buildingId?: Id | null,
    buildingName?: string | null,
    _mode?: string,
    file?: object,
    workspaceId?: Id,
    name?: string,
    baseUrl?: string,
  ): void {
    storage.pushNext(navigation, pages[DOCTYPE_MODEL], {
      relevantData: { pageType, baseUrl, buildingId, buildingName },
      relevantFile: { ...file, kdocFileId, buildingId, buildingName, name, workspaceId },
    });
  },

  /** Opens the page to rectify or review a quality bill. */
  showNewReviewPage(
    navigation: MaybeNavigator,
    qualityCheckListId: Id,
    createType: Step,
    { inspectionType, info }: { inspectionType?: BillTypeCode; info?: object } = {},
  ): void {
    storage.pushNext(navigation, 'NewReviewPage', { qualityCheckListId, createType, inspectionType, info });
  },

  /** The same for a safety bill. */
  showNewSafetyReviewPage(
    navigation: MaybeNavigator,
    qualityCheckListId: Id,
    createType: Step,
    inspectionType?: BillTypeCode,
    info?: object | null,
  ): void {
    storage.pushNext(navigation, 'SafetyNewReviewPage', { qualityCheckListId, createType, inspectionType, info });
  },

  /** Opens the page to review a measurement by measuring again. */
  showMeasurementReviewCreatePage(navigation: MaybeNavigator, item: { value: { id: Id } }): void {
    storage.pushNext(navigation, 'MeasurementReviewCreatePage', { item });
  },

  /** Opens the page to rectify a measurement. */
  showMeasurementRectificationCreatePage(navigation: MaybeNavigator, qualityCheckListId: Id, createType: Step): void {
    storage.pushNext(navigation, 'MeasurementRectificationCreatePage', { qualityCheckListId, createType });
  },
};
