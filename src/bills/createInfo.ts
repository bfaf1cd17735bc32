import { buildingsOf, segmentWith } from '#/choosers/places/levels';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import {
  type FormBuilding,
  loadBuildings,
  loadElementName,
  loadSegments,
  loadUnits,
  type Segment,
  type Unit,
} from '#/forms/requests';
import type { MediaFile } from '#/media/files/mediaFile';
import { loadFormRecord } from '#/records/form/loadFormRecord';
import type { RecordFormParams } from '#/records/form/useRecordForm';
import type { BillBody, BillDetail, BillInfo, BillMark, BillPlace, BillTypeCode, HazardItem } from '#/services/bills';
import type { Building } from '#/services/buildings';
import { getSupporters } from '#/services/projects';
import type { Supporter } from '#/services/projects/api';
import { getProjectDefaultSettingPersons } from '#/services/quality';
import type { Standard } from '#/services/quality/api';
import type { BillFeature } from './feature';
import { lastBill } from './lastBill';
import { lastPlace } from './lastPlace';
import { photosToSend } from './photosToSend';
import type { BillSource } from './sendBill';

interface ModelElement extends Pick<BillMark, 'kdocFileId' | 'elementId' | 'elementName'>, BillPlace {
  markerInfo?: { position?: unknown; positionCoordinate?: unknown };
}

type DrawingPoint = Pick<BillMark, 'drawingKdocFileId' | 'drawingName' | 'drawingPositionX' | 'drawingPositionY'>;

/** The parameters with which the page for a bill is opened. */
export interface CreateParams extends Omit<BillSource, 'qualityType'>, RecordFormParams {
  qualityType?: { code: BillTypeCode; name?: string; relation?: object };
  qualityTitle?: string;
  /** Also asks what has to be done, as forms for problems always do. */
  showIssueNote?: boolean;
  /** Offers to continue with the next bill. */
  hasCreateNext?: boolean;
  /** The bill to change. */
  id?: Id;
  inspectionType?: BillTypeCode;
  /** The same for a draft that was opened from a list. */
  item?: { value: Pick<BillInfo, 'id' | 'inspectionType'> & Partial<BillInfo> };
  /** Photos that the opener already has, on the device or on the server. */
  files?: readonly MediaFile[];
  /** The description of what was found. */
  description?: string;
  /** The names of the place, if the opener has no ids. `buildingName` can also contain the surroundings. */
  segmentName?: string;
  buildingName?: string;
  /** The checked item, with the standard that provides the initial values. */
  checkPointItem?: Standard;
  lurkingPerilItems?: HazardItem[];
  relevantModel?: ModelElement;
  relevantBlueprint?: DrawingPoint & Pick<ModelElement, 'buildingId' | 'buildingName'>;
}

/** The initial values of a bill's form, and the choices that it offers. */
export interface CreateInfo {
  /** The initial photos. */
  photos: readonly MediaFile[];
  bill: Partial<BillInfo> & Pick<BillBody, 'inspectionType'>;
  /** The stored bill that is being changed. */
  detail?: BillDetail;
  /** The opener names no place, so the form starts at the user's last one. */
  beginsAtLast?: boolean;
  buildings: FormBuilding[];
  segments: Segment[];
  /** The people who are usually named on a bill, as set by the tenant. */
  settingPersons: object;
  constructionCompanies: Supporter[];
}

/** The first type of bill that the user may create. */
const usualType = ({ rights }: BillFeature): BillTypeCode =>
  (['inspection', 'practice', 'acceptance'] as const).find((type) => rights.create(type)) ?? 'inspection';

/** Replaces the error with a message that says what could not be loaded. */
const withUserMessage = async <T>(load: Promise<T>, message: string): Promise<T> => {
  try {
    return await load;
  } catch (error) {
    logError(message, error);
    throw new Error(message, { cause: error });
  }
};

/** Waits for all requests, so that the error shown is always the first in the list. */
const all = async <T extends readonly unknown[]>(loads: { [Index in keyof T]: Promise<T[Index]> }): Promise<T> => {
  const results = await Promise.allSettled(loads);
  const failed = results.find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
  return results.map((result) => (result as PromiseFulfilledResult<unknown>).value) as unknown as T;
};

const jsonText = (value: unknown) => (value ? JSON.stringify(value) : undefined);

/** The values that the opener of the page has already chosen. */
const valuesFromOpener = (params: CreateParams, elementName?: string): Partial<BillBody> => {
  const { relevantModel: model, relevantBlueprint: drawing, description, sourceModuleCode, sourceExtData } = params;
  const values: Partial<BillBody> = {
    description,
    sourceModuleCode,
    sourceExtData,
    kdocFileId: model?.kdocFileId,
    elementId: model?.elementId,
    elementName: elementName ?? model?.elementName,
    drawingKdocFileId: drawing?.drawingKdocFileId,
    drawingName: drawing?.drawingName,
    drawingPositionX: drawing?.drawingPositionX,
    drawingPositionY: drawing?.drawingPositionY,
    buildingId: (model ?? drawing)?.buildingId,
    buildingName: (model ?? drawing)?.buildingName,
    unitId: model?.unitId,
    unitName: model?.unitName,
    floorId: model?.floorId,
    floorName: model?.floorName,
    roomId: model?.roomId,
    roomName: model?.roomName,
    position: jsonText(model?.markerInfo?.position),
    positionCoordinate: jsonText(model?.markerInfo?.positionCoordinate),
  };
  return Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));
};

/** The place for the names that the opener passed. */
const placeFromOpener = (
  { segmentName, buildingName = '' }: CreateParams,
  segments: readonly Segment[],
  buildings: readonly FormBuilding[],
): Partial<BillBody> => {
  const segment = segments.find(({ name }) => name && name === segmentName);
  const names = buildingName.split('/');
  const building = buildingsOf(buildings as Building[], segment).find(({ name }) => names.includes(name));
  return {
    ...(segment && { segmentId: segment.id, segmentName: segment.name }),
    ...(building && { buildingId: building.id, buildingName: building.name }),
  };
};

/** Whether the opener names a place, even if the project does not know it. */
const namesPlace = ({ relevantModel, relevantBlueprint, segmentName, buildingName }: CreateParams): boolean =>
  Boolean(relevantBlueprint?.drawingKdocFileId || relevantModel?.elementId || segmentName || buildingName);

/** The section of the chosen building or, without one, the last section if it belongs to this project. */
const segmentOf = (segments: Segment[], { buildingId }: Partial<BillBody>): Partial<BillBody> => {
  const last = lastPlace().segment;
  const segment = buildingId ? segmentWith(segments, buildingId) : segments.find(({ id }) => sameId(id, last?.id));
  return segment ? { segmentId: segment.id, segmentName: segment.name } : {};
};

/**
 * The unit for which the user inspects: their own one, if the tenant allows it. Offline, the list of units may be
 * missing.
 */
const loadOwnUnit = async ({ loadInspectors }: BillFeature): Promise<Unit | undefined> => {
  const noInspectors = (error: unknown): Unit[] => {
    logError('inspecting units', error);
    return [];
  };
  const [inspectors, own] = await Promise.all([loadInspectors().catch(noInspectors), loadUnits()]);
  return inspectors.find(({ id }) => own.some((unit) => sameId(unit.id, id))) ?? own[0] ?? inspectors[0];
};

/** All data that the form needs before it can be shown, for a new bill or a stored one. */
export async function loadCreateInfo(feature: BillFeature, params: CreateParams): Promise<CreateInfo> {
  const project = storage.loadProject();
  const opened = params.item?.value;
  const id = params.id ?? opened?.id;
  const asked = params.qualityType?.code ?? opened?.inspectionType ?? params.inspectionType ?? usualType(feature);
  const { kdocFileId, elementId, elementName: knownName } = params.relevantModel ?? {};
  const unitTypes = feature.config().form.userTypes.supporters?.filter((one) => one !== 'ORG');

  const [buildings, segments, settingPersons, detail, elementName, ownUnit, constructionCompanies] = await all([
    withUserMessage(loadBuildings(), t('获取单体信息失败')),
    withUserMessage(loadSegments(), t('获取标段信息失败')),
    getProjectDefaultSettingPersons({ projectId: project, moduleCode: feature.usualPeople }),
    withUserMessage(
      id ? loadFormRecord(() => feature.loadBill(project, id, asked), params) : Promise.resolve(undefined),
      t('获取检查单详情失败'),
    ),
    withUserMessage(
      kdocFileId && elementId && !knownName ? loadElementName(kdocFileId, elementId) : Promise.resolve(undefined),
      t('获取构件信息失败'),
    ),
    withUserMessage(asked === 'practice' ? loadOwnUnit(feature) : Promise.resolve(undefined), t('获取检查单位失败')),
    withUserMessage(
      // Without types, the server returns the contractors.
      getSupporters(project, unitTypes?.length ? unitTypes : undefined),
      t('获取协作单位失败'),
    ),
  ]);
  if (id && !detail?.inspectionInfo) throw new Error(t('获取检查单详情失败'));

  // If a bill is opened by its id alone, the opener may not know its type.
  const type = detail?.inspectionInfo.inspectionType ?? asked;
  const isFirst = !id && !params.isRecover;
  const beginsAtLast = isFirst && !namesPlace(params);
  const bill: CreateInfo['bill'] = {
    ...(isFirst && lastBill(feature)),
    ...placeFromOpener(params, segments, buildings),
    ...valuesFromOpener(params, elementName),
    ...detail?.inspectionInfo,
    inspectionType: type,
  };
  if (!bill.segmentId && (bill.buildingId || beginsAtLast)) Object.assign(bill, segmentOf(segments, bill));
  if (type === 'practice') {
    const [firm] = constructionCompanies;
    if (ownUnit && !bill.inspectionCompanyId) {
      Object.assign(bill, { inspectionCompanyId: ownUnit.id, inspectionCompanyName: ownUnit.name });
    }
    // A new bill may already have the firm of the last one.
    if (firm && !detail?.inspectionInfo.constructionCompanyId) bill.notifyAllConstructionDept = true;
    if (firm && !bill.constructionCompanyId) {
      Object.assign(bill, { constructionCompanyId: firm.id, constructionCompanyName: firm.name });
    }
  }
  const photos = bill.files ?? (await photosToSend(params.files));
  return { bill, detail, beginsAtLast, photos, buildings, segments, settingPersons, constructionCompanies };
}
