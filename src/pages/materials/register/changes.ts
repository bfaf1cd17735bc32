import { emit, ownTopic } from '#/platform/events';

/** Tells that a device was entered into the register or taken out. */
export const EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL = ownTopic('EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL');

export const notifyUpdate = (): void => emit(EQUIPMENT_MANAGEMENT_UPDATE_KEY_ALL);
