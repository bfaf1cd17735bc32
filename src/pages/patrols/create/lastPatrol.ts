/*
 * Remembers what the last patrol was about and offers it as the start of the next one. Saving
 * spreads a patrol over three kinds of store: the place shared by the types of patrol, the last
 * section and inspection unit of a type, and a project entry with the rest. Loading reads them
 * back, fetches the current sections, buildings and firms, and drops remembered places and people
 * that these lists no longer confirm. Both directions must be called with the same type, or they
 * use different entries.
 */
import type { UsualPeople } from '#/bills/create';
import { lastPlace, rememberPlace } from '#/bills/lastPlace';
import { buildingsOf } from '#/choosers/places/levels';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import {
  getLastInspectionCompany,
  getLastSegment,
  setLastInspectionCompany,
  setLastSegment,
} from '#/core/kept/localValues';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { loadBuildings, loadSegments } from '#/forms/requests';
import type { Building } from '#/services/buildings';
import type { PatrolInfo } from '#/services/patrols';
import { type Firm, worksFor } from '#/services/people';
import { getLatestFirms } from '#/services/projects';

/**
 * Saving and loading must both build the key here, so that 'othersInspections' finds its own entry
 * and not that of another type.
 */
const keyOf = (type: string) => `patrolPlace${type}`;

interface Last {
  /** The next patrol is usually on the same floor. */
  place: PatrolInfo;
  /**
   * The section of the last patrol is kept here as segmentId and not in the place, because these
   * people are only reused for that section.
   */
  people: UsualPeople;
}

/** Returns the building of a section that has only one. */
export type OnlyBuilding = (segmentId: Id) => Building | undefined;

/**
 * Turns a failed request into an empty list, so that one failure does not reject the Promise.all
 * below and the form can still open. Without sections, for example, neither a section nor a
 * building is proposed, but the area and the inspection unit still are.
 */
const emptyIfFailed = <Item>(load: Promise<Item[]>): Promise<Item[]> =>
  load.catch((error) => {
    logError('what a patrol may begin with', error);
    return [];
  });

/**
 * Loads the initial values for the next patrol, as far as they still exist in the project: the place where the user
 * last recorded anything, with the floor of the last patrol in that building, and the people of that patrol.
 */
export const loadLastPatrol = async (type: string): Promise<Last & { onlyBuilding: OnlyBuilding }> => {
  const [segments, buildings, firms] = await Promise.all([
    emptyIfFailed(loadSegments()),
    emptyIfFailed(loadBuildings()),
    emptyIfFailed(getLatestFirms(storage.loadProject())),
  ]);
  const unit = getLastInspectionCompany(type);
  // The empty defaults let the destructuring below work before a first patrol has been remembered.
  const last = LocalDataCacheProject.getProjectData<Last>(keyOf(type), { place: {}, people: {} });

  // The order of the ids decides, not the order of the items: with sections 1 and 2, the ids [77,
  // 1] give section 1. The result is the item from the current list, so its name is current too.
  const newest = <Item extends { id?: Id }>(items: readonly Item[], ids: readonly (Id | undefined)[]) =>
    ids.flatMap((wanted) => items.filter(({ id }) => sameId(id, wanted)))[0];
  const newestPlace = lastPlace();
  const segment = newest(segments, [newestPlace.segment?.id, getLastSegment(type)?.id]);
  // Only buildings of the chosen section are candidates. A remembered building in another section
  // is therefore dropped.
  const building =
    segment && newest(buildingsOf(buildings, segment), [newestPlace.building?.id, last.place.buildingId]);
  const { buildingId, unitId, unitName, floorId, floorName, addressCode, addressName } = last.place;
  // Some lists of buildings contain no floors.
  const isFloorGone = floorId && building?.floors && !building.floors.some(({ id }) => sameId(id, floorId));

  const isThere = (userId?: Id, firm?: Firm) => worksFor(firm ? [firm] : firms, userId);
  // The remaining people hold the name, title and firm of the responsible person. They are kept or
  // dropped together with the id, and only segmentId survives either way.
  const { responsibleUserId, reviewers, notificationUsers, ...people } = last.people;
  // The patrol names the firm too, and the person may have moved to another one.
  const ownFirm = firms.find(({ deptId }) => sameId(deptId, people.constructionCompanyId));
  const onlyBuilding: OnlyBuilding = (segmentId) => {
    const [only, ...others] = buildingsOf(buildings, newest(segments, [segmentId]) ?? { id: segmentId });
    // No building and several buildings both give undefined; only a single one is returned.
    return others.length ? undefined : only;
  };
  // Spreading undefined or false adds no keys, so a dropped value is absent from the result. Unit
  // and floor go together, and only with the building for which they were stored.
  return {
    onlyBuilding,
    place: {
      ...(segment && { segmentId: segment.id, segmentName: segment.name }),
      ...(building && {
        buildingId: building.id,
        buildingName: building.name,
        businessTypeId: building.businessTypeId,
      }),
      ...(sameId(building?.id, buildingId) && !isFloorGone && { unitId, unitName, floorId, floorName }),
      addressCode,
      addressName,
      ...(unit && { inspectionCompanyId: unit.id, inspectionCompanyName: unit.name }),
    },
    people: {
      ...(isThere(responsibleUserId, ownFirm) ? { ...people, responsibleUserId } : { segmentId: people.segmentId }),
      reviewers: reviewers?.filter(({ userId }) => isThere(userId)),
      notificationUsers: notificationUsers?.filter(({ userId }) => isThere(userId)),
    },
  };
};

export const rememberPatrol = (type: string, patrol: PatrolInfo): void => {
  const { segmentId, segmentName = '', inspectionCompanyId, inspectionCompanyName = '' } = patrol;
  rememberPlace(patrol);
  // A patrol without a section or an inspection unit leaves the earlier one in place, whereas the
  // project entry below is replaced as a whole.
  if (segmentId) setLastSegment({ id: segmentId, name: segmentName }, type);
  if (inspectionCompanyId) setLastInspectionCompany({ id: inspectionCompanyId, name: inspectionCompanyName }, type);

  // Only the fields picked here are carried over. Description and photos belong to one finding and
  // are left out.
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
