/** Title of the home page when the portal gives none. */
export const PAGE_NAME_HOME = '首页';

/** What a page's header names as the current item. */
export const APP_EQUIPMENT = 'equipment';
export const APP_QUALITY_CHECK_POINT = 'qualityCheckPoint';
export const APP_QUALITY_DRAWER = 'qualityDrawing';
export const APP_QUALITY_MODLE = 'qualityModel';

/** Steps of the editor of an entry record. */
export const EQUIPMENT_EDIT_TYPE_BASE = 'base';
export const EQUIPMENT_EDIT_TYPE_OTHER = 'other';
export const EQUIPMENT_EDIT_TYPE_IMAGE = 'image';
export const EQUIPMENT_EDIT_TYPE_CONFIRM = 'confirm';
