import { lastPlace, rememberPlace } from '#/bills/lastPlace';
import type { Site } from '#/choosers/places/levels';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import type { DataEntry } from '#/forms/requests';
import type { DrawingPoint, ModelElement } from '#/preview/places';

/** A type of construction works that can be measured. */
export interface Works {
  id: Id;
  name: string;
}

/** The values with which a measurement starts: those from the page before, or from the last measurement. */
export interface StartValues {
  checkType?: DataEntry;
  site?: Site;
  relevantModel?: ModelElement;
  relevantBlueprint?: DrawingPoint & { buildingId?: Id; buildingName?: string };
  selectedPartial?: Works;
  /** Used if there is no element, which would determine the type itself. */
  selectedElementType?: { elementTypeId: Id; name: string };
}

const KEY = 'measurementPlace';

const stored = () => LocalDataCacheProject.getProjectData<StartValues>(KEY, {});

/** If the user has created a record for another building since, start with that building. */
const get = (): StartValues => {
  const last = stored();
  const { building } = lastPlace();
  if (!building || sameId(building.id, last.site?.selectedBuilding?.id)) return last;
  return { ...last, site: { selectedBuilding: building }, relevantBlueprint: undefined };
};

const store = (place: StartValues): void => LocalDataCacheProject.setProjectData(KEY, place);

const set = (place: StartValues): void => {
  store(place);
  const { id, name, segmentId } = place.site?.selectedBuilding ?? {};
  rememberPlace({ buildingId: id, buildingName: name, segmentId });
};

/** The place and the works of the user's last measurement. The next bill starts with them. */
export const lastMeasurement = {
  get,
  set,
  /**
   * Call this when the bill was submitted. The next one is usually for another room on the same floor. The user may have
   * recorded something in another building since, so this is not his last place.
   */
  moveOn: (): void => {
    const { checkType, selectedPartial, site } = stored();
    store({ checkType, selectedPartial, site: site && { ...site, selectedRoom: undefined } });
  },
};
