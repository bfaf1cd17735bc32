import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { getModelElementProperty } from '#/services/models';
import { Toast } from '#/widgets/overlay/Toast';
import { type Action, type PageData, plain } from '../action';
import { ask } from '../openPage';
import type { PageView } from '../PageView';
import { notYet } from '../refusal';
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

interface Closing {
  navigation?: MaybeNavigator;
  pageType?: string;
  isChange?: boolean;
}

const only = (record: Fields | null | undefined, names: string[]): Fields =>
  Object.fromEntries(names.flatMap((name) => (record?.[name] === undefined ? [] : [[name, record[name]]])));

const versionOf = (chosen: Fields, more: string[] = []): Fields =>
  chosen.workspaceId
    ? { ...only(chosen, ['workspaceId', 'fileId', 'versionIndex', ...more]), containerId: chosen.workspaceId }
    : {};

const markerFields = ['position', 'positionCoordinate'];
const pointFields = ['drawingKdocFileId', 'drawingName', 'drawingPositionX', 'drawingPositionY'];

/** Opens a picker, and closes its pages when something is chosen. */
const pick = (name: string, { config = {} }: PickerData, view: PageView, given: unknown[]): Promise<Fields> =>
  ask(view, (answer) => {
    if (view.isEcho(`${name} ${JSON.stringify(given)}`)) return false;
    const bimFileChooseCallback = (chosen: Fields | null, _extra: unknown, closing: Closing = {}) => {
      const isNew = closing.pageType === 'PAGE_TYPE_NEW_QUALITY';
      storage.pop(closing.navigation ?? view.navigation, (isNew ? 2 : 1) + (closing.isChange ? 1 : 0));
      answer(chosen ?? {});
    };
    const { dots = [], onDotCallbackName, relevantData, createExtra } = config;
    const onDotClick = onDotCallbackName && { onDotClick: (dot: unknown) => view.call(onDotCallbackName, dot, true) };
    const options = {
      ...relevantData,
      bimFileChooseCallback,
      loadDotsData: async () => ({ data: dots }),
      ...onDotClick,
    };
    (bridgeSlots.openBimPicker ?? notYet)(name, [view.navigation, ...given, { ...createExtra }, options]);
    return true;
  });

// Answers contain the version and position, so that the page can pass them back to open the picker at the same place.

/** Lets the user choose a point on a drawing. */
export const choosePoint = (picker: string): Action =>
  plain<PickerData>(async (data, view) => {
    const chosen = await pick(picker, data, view, [data.selectedData ?? null]);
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
export const chooseElement = (picker: string): Action =>
  plain<PickerData>(async (data, view) => {
    const { selectedData, config = {} } = data;
    const { selectedBuilding, selectedSegment } = config;
    const selected = {
      ...selectedData,
      buildingId: selectedBuilding?.id ?? selectedData?.buildingId,
      buildingName: selectedBuilding?.name ?? selectedData?.buildingName,
      markerInfo: selectedData?.markerInfo ?? only(selectedData, markerFields),
    };
    const element = await pick(picker, data, view, [selected, selectedSegment]);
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
