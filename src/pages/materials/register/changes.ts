import { emit, ownTopic } from '#/platform/events';

/** Emitted when a device was added to the register or removed. */
export const EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL = ownTopic('EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL');

export const notifyUpdate = (): void => emit(EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL);
