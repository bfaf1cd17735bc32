import type { UsualPeople } from '#/bills/create';
import { LocalDataCacheProject } from '#/services/kept/localDataCache';
import {
  getLastInspectionCompany,
  getLastSegment,
  setLastInspectionCompany,
  setLastSegment,
} from '#/services/kept/localValues';
import type { PatrolInfo } from '#/services/patrols';

const keyOf = (type: string) => `patrolPlace${type}`;

interface Last {
  /** The next patrol is mostly made on the same floor. */
  place: PatrolInfo;
  people: UsualPeople;
}

/** What the next patrol of a kind takes over from the last one. */
export const lastPatrol = (type: string): Last => {
  const segment = getLastSegment(type);
  const unit = getLastInspectionCompany(type);
  const { place, people } = LocalDataCacheProject.getProjectData<Last>(keyOf(type), { place: {}, people: {} });
  return {
    place: {
      ...place,
      ...(segment && { segmentId: segment.id, segmentName: segment.name }),
      ...(unit && { inspectionCompanyId: unit.id, inspectionCompanyName: unit.name }),
    },
    people,
  };
};

export const rememberPatrol = (type: string, patrol: PatrolInfo): void => {
  const { segmentId, segmentName = '', inspectionCompanyId, inspectionCompanyName = '' } = patrol;
  if (segmentId) setLastSegment({ id: segmentId, name: segmentName }, type);
  if (inspectionCompanyId) setLastInspectionCompany({ id: inspectionCompanyId, name: inspectionCompanyName }, type);

  const { buildingId, buildingName, businessTypeId, unitId, unitName, floorId, floorName } = patrol;
  const { addressCode, addressName } = patrol;
  const { responsibleUserId, responsibleUserName, responsibleUserTitle } = patrol;
  const { constructionCompanyId, constructionCompanyName, reviewers, notificationUsers } = patrol;
  const building = { buildingId, buildingName, businessTypeId, unitId, unitName, floorId, floorName };
  const responsible = { responsibleUserId, responsibleUserName, responsibleUserTitle };
  const firm = { constructionCompanyId, constructionCompanyName };
  LocalDataCacheProject.setProjectData(keyOf(type), {
    place: { ...building, addressCode, addressName },
    people: { segmentId, ...responsible, ...firm, reviewers, notificationUsers },
  } satisfies Last);
};
