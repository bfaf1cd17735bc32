import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { getModelElementProperty } from '#/services/models';
import { Toast } from '#/widgets/overlay/Toast';
import { type Action, type PageData, plain } from '../action';
import { waitForChoice } from '../openPage';
import type { PageView } from '../PageView';
import { refuseUnfinished } from '../refusal';
import { bridgeSlots } from '../slots';

type Fields = Record<string, unknown>;

interface PickerConfig {
  createExtra?: Fields;
  relevantData?: Fields;
  /** Points to show on the drawing. */
  dots?: unknown[];
  onDotCallbackName?: string;
  selectedBuilding?: { id?: Id; name?: string };
  selectedSegment?: unknown;
}

interface PickerData extends PageData {
  selectedData?: Fields | null;
  config?: PickerConfig;
}

const only = (record: Fields | null | undefined, names: string[]): Fields =>
  Object.fromEntries(names.flatMap((name) => (record?.[name] === undefined ? [] : [[name, record[name]]])));

const versionOf = (chosen: Fields, more: string[] = []): Fields =>
  chosen.workspaceId
    ? { ...only(chosen, ['workspaceId', 'fileId', 'versionIndex', ...more]), containerId: chosen.workspaceId }
    : {};

const markerFields = ['position', 'positionCoordinate'];
const pointFields = ['drawingKdocFileId', 'drawingName', 'drawingPositionX', 'drawingPositionY'];

type Files = Pick<Wish, 'ofAllVersions'>;

interface Wish {
  on: 'drawing' | 'model';
  place: Fields;
  ofAllVersions?: boolean;
  /** Narrows the offered files to the buildings of a section. */
  selectedSegment?: unknown;
}

/** Lets the user choose a place. Answers with an empty record if the user removes the present one. */
const pick = ({ config = {} }: PickerData, view: PageView, wish: Wish): Promise<Fields> =>
  waitForChoice(view, (answer) => {
    if (view.isRepeatedTap(JSON.stringify(wish))) return false;
    const { dots = [], onDotCallbackName, relevantData, createExtra } = config;
    const { selectedSegment, ...place } = wish;
    const chosen = (bridgeSlots.choosePlace ?? refuseUnfinished)({
      ...place,
      navigation: view.navigation,
      createExtra: { ...createExtra },
      relevantData: { selectedSegment, ...relevantData },
      loadDotsData: async () => ({ data: dots }),
      onDotClick: onDotCallbackName ? (dot) => view.call(onDotCallbackName, dot, true) : undefined,
    });
    void chosen.then((place) => answer({ ...place }));
    return true;
  });

// Answers contain the version and position, so that the page can pass them back to open the picker at the same place.

/** Lets the user choose a point on a drawing. Most drawings belong to no building, so a section would hide them. */
export const choosePoint = (files: Files = {}): Action =>
  plain<PickerData>(async (data, view) => {
    const chosen = await pick(data, view, { on: 'drawing', place: { ...data.selectedData }, ...files });
    return { ...only(chosen, pointFields), ...versionOf(chosen) };
  });

const nameOf = async ({ elementName, workspaceId, kdocFileId, elementId }: Fields): Promise<string | undefined> => {
  // The page that draws models may already have sent the name.
  if (elementName) return String(elementName);
  const version = (workspaceId as Id) ?? storage.getModelLatestVersionId();
  try {
    const reply = await getModelElementProperty(storage.loadProject(), version, kdocFileId as Id, elementId as Id);
    return reply?.data?.data?.name;
  } catch (error) {
    logError('getModelElementProperty', error);
    Toast.info(t('获取构件信息失败'));
  }
};

/** Lets the user choose an element of a model. Answers with an empty record if the user removes the link. */
export const chooseElement = (files: Files = {}): Action =>
  plain<PickerData>(async (data, view) => {
    const { selectedData, config = {} } = data;
    const { selectedBuilding, selectedSegment } = config;
    const place = {
      ...selectedData,
      buildingId: selectedBuilding?.id ?? selectedData?.buildingId,
      buildingName: selectedBuilding?.name ?? selectedData?.buildingName,
      markerInfo: selectedData?.markerInfo ?? only(selectedData, markerFields),
    };
    const element = await pick(data, view, { on: 'model', place, selectedSegment, ...files });
    if (!element.elementId) return {};
    const elementName = await nameOf(element);
    if (!element.kdocFileId) return {};
    return {
      ...only(element, ['kdocFileId', 'elementId', 'buildingId', 'buildingName']),
      ...(elementName && { elementName }),
      ...only(element.markerInfo as Fields | undefined, markerFields),
      ...versionOf(element, ['name']),
    };
  });
