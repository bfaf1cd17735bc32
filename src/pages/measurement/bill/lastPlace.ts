import { lastPlace as newestPlace, rememberPlace } from '#/bills/create';
import type { Site } from '#/choosers/places/levels';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import type { DataEntry } from '#/forms/requests';
import type { DrawingPoint, ModelElement } from '#/preview/BimFileEntry';

/** A kind of works that can be measured. */
export interface Works {
  id: Id;
  name: string;
}

/** What the opener of the page has chosen already. */
export interface ChosenBefore {
  checkType?: DataEntry;
  site?: Site;
  relevantModel?: ModelElement;
  relevantBlueprint?: DrawingPoint & { buildingId?: Id; buildingName?: string };
  selectedPartial?: Works;
  /** Without an element that says it itself. */
  selectedElementType?: { elementTypeId: Id; name: string };
}

const KEY = 'measurementPlace';

const stored = () => LocalDataCacheProject.getProjectData<ChosenBefore>(KEY, {});

/** Whoever has recorded something in another building since begins there. */
const get = (): ChosenBefore => {
  const last = stored();
  const building = newestPlace();
  if (!building || sameId(building.id, last.site?.selectedBuilding?.id)) return last;
  return { ...last, site: { selectedBuilding: building }, relevantBlueprint: undefined };
};

const set = (place: ChosenBefore): void => {
  LocalDataCacheProject.setProjectData(KEY, place);
  const { id, name, segmentId } = place.site?.selectedBuilding ?? {};
  rememberPlace({ buildingId: id, buildingName: name, segmentId });
};

/** Where and what somebody measures: his next bill begins there. */
export const lastPlace = {
  get,
  set,
  /** The bill is submitted: mostly another room of the same floor comes next. */
  moveOn: (): void => {
    const { checkType, selectedPartial, site } = stored();
    set({ checkType, selectedPartial, site: site && { ...site, selectedRoom: undefined } });
  },
};
