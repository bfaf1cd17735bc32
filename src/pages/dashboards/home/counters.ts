import type { OwnTopic } from '#/platform/events';
import { getBuildNodes } from '#/services/dashboards/buildingPlans';
import { getInternalNodes } from '#/services/dashboards/internalPlans';
import { getOwnDepartmentIds } from '../membership';
import { BUILDING_NODES, INTERNAL_NODES, openNodes } from '../toDo';

interface Counter {
  /** After which it counts again. */
  event: OwnTopic;
  count: () => Promise<number | undefined>;
}

/** By the code of their module, what waits for the user. */
export const counters: Record<string, Counter> = {
  Tellan_Project_Build_Node_For_Mobile: {
    event: BUILDING_NODES,
    count: async () => (await getBuildNodes({ ...openNodes(), page: 0, size: 1 })).totalElements,
  },
  Tellan_Project_Internal_Node_For_Mobile: {
    event: INTERNAL_NODES,
    count: async () => {
      const responsibleDepts = await getOwnDepartmentIds(true);
      return (await getInternalNodes({ ...openNodes(), responsibleDepts, page: 0, size: 1 })).totalElements;
    },
  },
};
