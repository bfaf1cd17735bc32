import { lastPlace as newestPlace, rememberPlace } from '#/bills/create';
import { sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/services/kept/localDataCache';
import type { ChosenBefore } from './basicFields';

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
