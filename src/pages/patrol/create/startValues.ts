import type { Id } from '#/core/ids';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { type UsualAt, usualPeopleAt } from '#/pages/common/bills/create';
import type { Values } from '#/pages/common/forms/engine';
import { getLastInspectionCompany, getLastSegment } from '#/services/localValues';
import { getPatrol, getPatrolPeople, type PatrolFiles, type PatrolInfo } from '#/services/patrols';
import { requireData } from '#/services/request';

export interface AddParams extends PatrolFiles {
  /** The draft that is continued. */
  id?: Id;
  inspectionType?: string;
  description?: string;
  /** The task for which the patrol is made. */
  item?: { taskItemId?: Id };
}

export interface Start {
  bill: PatrolInfo;
  usualAt: UsualAt;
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

/** Loads what a form begins with: the draft, or what the page was opened with, or the place of the last patrol. */
export async function loadStart(type: string, params: AddParams): Promise<Start> {
  const { id, files, videos, description } = params;
  const projectId = storage.loadProject();
  const [people, detail] = await Promise.all([
    getPatrolPeople(projectId),
    id === undefined ? undefined : getPatrol(projectId, params.inspectionType ?? type, id),
  ]);
  const usual = (values: Values) => usualPeopleAt(people, type, { segmentId: values.segmentId as Id | undefined });

  const draft = detail && requireData(detail).inspectionInfo;
  const opened = files || videos || description ? { files, videos, description } : undefined;
  const last = lastPlace(type);
  // What a draft lacks was left open, and is nothing of the last patrol.
  const bill: PatrolInfo = opened ?? draft ?? { ...last, ...usual({ ...last }) };
  /** A draft's own people belong to its section. */
  const isOwn = ({ segmentId }: Values) => !!draft && sameId(draft.segmentId, segmentId as Id | undefined);
  return { bill, usualAt: (values) => (isOwn(values) ? draft : usual(values)) as ReturnType<UsualAt> };
}
