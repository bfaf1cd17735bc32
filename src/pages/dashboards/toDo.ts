import { getDay } from '#/core/date';
import { emit, ownTopic } from '#/platform/events';

/** Tell that the user's open nodes have changed: the home counts them again, and lists load them. */
export const INTERNAL_NODES = ownTopic('getInternalNodeNum');
export const BUILDING_NODES = ownTopic('getBuildNodeNum');

export const tellInternalNodes = () => emit(INTERNAL_NODES);
export const tellBuildingNodes = () => emit(BUILDING_NODES);

/** What waits now, and during the next week. */
export const openNodes = () => ({ endTime: getDay(7), status: ['IN_PROGRESS', 'UNFINISHED'] });
