import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { ReopenedForm } from '#/offline/forms/formPages';
import { type UsualAt, usualPeopleAt } from '#/pages/common/bills/create';
import type { Values } from '#/pages/common/forms/engine';
import { getLastInspectionCompany, getLastSegment } from '#/services/localValues';
import { getPatrol, getPatrolPeople, type PatrolDetail, type PatrolFiles, type PatrolInfo } from '#/services/patrols';
import { requireData } from '#/services/request';
import { isUnanswered } from '#/services/transport/RequestError';

export interface AddParams extends PatrolFiles {
  /** The draft that is continued. */
  id?: Id;
  inspectionType?: string;
  description?: string;
  /** The task for which the patrol is made. */
  item?: { taskItemId?: Id };
  reopened?: ReopenedForm;
}

export interface Start {
  bill: PatrolInfo;
  usualAt: UsualAt;
  /** The record that is continued, as the server has it now. */
  detail?: PatrolDetail;
}

/** What the last patrol of this kind had: the next one is mostly made in the same place. */
const lastPlace = (type: string): PatrolInfo => {
  const segment = getLastSegment(type);
  const unit = getLastInspectionCompany(type);
  return {
    ...(segment && { segmentId: segment.id, segmentName: segment.name }),
    ...(unit && { inspectionCompanyId: unit.id, inspectionCompanyName: unit.name }),
  };
};

const loadDraft = async (type: string, { id, inspectionType = type, reopened }: AddParams) => {
  if (id === undefined) return undefined;
  try {
    return requireData(await getPatrol(storage.loadProject(), inspectionType, id));
  } catch (error) {
    // A form that waits for a network has its record with it.
    if (reopened?.about && isUnanswered(error)) return reopened.about as PatrolDetail;
    throw error;
  }
};

/** Loads what a form begins with: the draft, or what the page was opened with, or the place of the last patrol. */
export async function loadStart(type: string, params: AddParams): Promise<Start> {
  const { files, videos, description } = params;
  const [people, detail] = await Promise.all([getPatrolPeople(storage.loadProject()), loadDraft(type, params)]);
  const usualAt = ({ segmentId }: Values) => usualPeopleAt(people, type, { segmentId: segmentId as Id | undefined });

  const opened = files || videos || description ? { files, videos, description } : undefined;
  const last = lastPlace(type);
  // What a draft lacks was left open, and is nothing of the last patrol.
  const bill: PatrolInfo = opened ?? detail?.inspectionInfo ?? { ...last, ...usualAt({ ...last }) };
  return { bill, usualAt, detail };
}
