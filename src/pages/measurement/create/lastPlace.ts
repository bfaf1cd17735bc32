import { LocalDataCacheProject } from '#/services/kept/localDataCache';
import type { ChosenBefore } from './basicFields';

const KEY = 'measurementPlace';

const get = () => LocalDataCacheProject.getProjectData<ChosenBefore>(KEY, {});
const set = (place: ChosenBefore): void => LocalDataCacheProject.setProjectData(KEY, place);

/** Where and what somebody measures: his next bill begins there. */
export const lastPlace = {
  get,
  set,
  /** The bill is submitted: mostly another room of the same floor comes next. */
  moveOn: (): void => {
    const { checkType, selectedPartial, site } = get();
    set({ checkType, selectedPartial, site: site && { ...site, selectedRoom: undefined } });
  },
};
