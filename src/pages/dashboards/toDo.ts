import { getDay } from '#/core/date';
import { emit, ownTopic } from '#/platform/events';

/** Emitted when the user's open nodes have changed. Lists and the counters of the home page then reload. */
export const INTERNAL_NODES = ownTopic('getInternalNodeNum');
export const BUILDING_NODES = ownTopic('getBuildNodeNum');

export const publishInternalNodes = () => emit(INTERNAL_NODES);
export const publishBuildingNodes = () => emit(BUILDING_NODES);

/** Selects the nodes that are open now or due within a week. */
export const openNodes = () => ({ endTime: getDay(7), status: ['IN_PROGRESS', 'UNFINISHED'] });
