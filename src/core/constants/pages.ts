/** Title of the home page if the portal has none. */
export const PAGE_NAME_HOME = '首页';

/** Names of the current item in a page's header. */
export const APP_EQUIPMENT = 'equipment';
export const APP_QUALITY_CHECK_POINT = 'qualityCheckPoint';
export const APP_QUALITY_DRAWER = 'qualityDrawing';
export const APP_QUALITY_MODLE = 'qualityModel';

/** Steps of the editor for entry records. */
export const EQUIPMENT_EDIT_TYPE_BASE = 'base';
export const EQUIPMENT_EDIT_TYPE_OTHER = 'other';
export const EQUIPMENT_EDIT_TYPE_IMAGE = 'image';
export const EQUIPMENT_EDIT_TYPE_CONFIRM = 'confirm';
