import { type UsualAt, usualPeopleAt } from '#/bills/create';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Values } from '#/forms/engine';
import { loadFormRecord } from '#/records/form/loadFormRecord';
import type { RecordFormParams } from '#/records/form/useRecordForm';
import { getPatrol, getPatrolPeople, type PatrolDetail, type PatrolFiles, type PatrolInfo } from '#/services/patrols';
import { loadLastPatrol, type OnlyBuilding } from './lastPatrol';

export interface AddParams extends PatrolFiles, RecordFormParams {
  /** The draft to complete. */
  id?: Id;
  inspectionType?: string;
  description?: string;
  /** The task for which the patrol is made. */
  item?: { taskItemId?: Id };
}

export interface Start {
  bill: PatrolInfo;
  usualAt: UsualAt;
  onlyBuilding: OnlyBuilding;
  /** The record to complete, as the server has it now. */
  detail?: PatrolDetail;
}

const loadDraft = async (type: string, params: AddParams) => {
  const { id, inspectionType = type } = params;
  return id === undefined
    ? undefined
    : loadFormRecord(() => getPatrol(storage.loadProject(), inspectionType, id), params);
};

/** Loads the initial values: those of the opening page, else of the draft, else of the last patrol. */
export async function loadStartValues(type: string, params: AddParams): Promise<Start> {
  const { files, videos, description, isRecover } = params;
  const [people, detail, { place: last, people: lastPeople, onlyBuilding }] = await Promise.all([
    getPatrolPeople(storage.loadProject()),
    loadDraft(type, params),
    loadLastPatrol(type),
  ]);
  const draft = detail?.inspectionInfo;
  const usualAt = (values: Values) => {
    const segmentId = values.segmentId as Id | undefined;
    // If nobody is assigned to a section, use the people of the last patrol there.
    const isSameSegment = sameId(lastPeople.segmentId, segmentId);
    return usualPeopleAt(people, type, { segmentId }) ?? (isSameSegment ? lastPeople : undefined);
  };

  // A restored form has its own values. It may be the next one of a round, to which these don't belong.
  const given = isRecover ? {} : { files, videos, description };
  const opened = files || videos || description ? given : undefined;
  const bill: PatrolInfo = opened ?? draft ?? { ...last, ...usualAt({ ...last }) };
  return { bill, usualAt, onlyBuilding, detail };
}
