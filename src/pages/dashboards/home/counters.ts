/*
 * Maps module codes to a request for the number of open nodes and to the event that makes this
 * number stale.
 */
import type { OwnTopic } from '#/platform/events';
import { getBuildNodes } from '#/services/dashboards/buildingPlans';
import { getInternalNodes } from '#/services/dashboards/internalPlans';
import { getOwnDepartmentIds } from '../membership';
import { BUILDING_NODES, INTERNAL_NODES, openNodes } from '../toDo';

interface Counter {
  /** The event after which the nodes are counted again. */
  event: OwnTopic;
  count: () => Promise<number | undefined>;
}

/** Counters of the user's open nodes, by module code. */
export const counters: Record<string, Counter> = {
  Tellan_Project_Build_Node_For_Mobile: {
    event: BUILDING_NODES,
    // Only the total is read, so a page with a single row is enough.
    count: async () => (await getBuildNodes({ ...openNodes(), page: 0, size: 1 })).totalElements,
  },
  Tellan_Project_Internal_Node_For_Mobile: {
    event: INTERNAL_NODES,
    count: async () => {
      // The ids are needed for the query, so if they can't be loaded, the count fails too.
      const responsibleDepts = await getOwnDepartmentIds(true);
      return (await getInternalNodes({ ...openNodes(), responsibleDepts, page: 0, size: 1 })).totalElements;
    },
  },
};
