import { PageType } from '#/preview/pageTypes';

/** Each type of search has its own history. */
export const SEARCH_TYPE_GLOBAL = 'SEARCH_TYPE_GLOBAL';
export const SEARCH_TYPE_QUALITY = 'SEARCH_TYPE_QUALITY';
/** @public */
export const SEARCH_TYPE_SAFETY = 'SEARCH_TYPE_SAFETY';
export const SEARCH_TYPE_SECURITY = 'SEARCH_TYPE_SECURITY';
export const SEARCH_TYPE_EQUIPMENT = 'SEARCH_TYPE_EQUIPMENT';
export const SEARCH_TYPE_MEASUREMENT = 'SEARCH_TYPE_MEASUREMENT';
/** @public */
export const SEARCH_TYPE_BIM = 'SEARCH_TYPE_BIM';
const SEARCH_TYPE_BIM_QUALITY_MODEL = 'SEARCH_TYPE_BIM_QUALITY_MODEL';
const SEARCH_TYPE_BIM_QUALITY_BLUEPRINT = 'SEARCH_TYPE_BIM_QUALITY_BLUEPRINT';
const SEARCH_TYPE_BIM_EQUIPMENT_MODEL = 'SEARCH_TYPE_BIM_EQUIPMENT_MODEL';

export interface SearchParams {
  /** Starts the search at once. */
  keywords?: string;
  /** "图纸文件" for drawings, anything else for models. */
  dataType?: string;
  pageType?: string;
}

/** The type of a search for drawings or models, depending on the page that opened it. */
export function getSearchType({ dataType, pageType }: SearchParams = {}): string | undefined {
  if (!dataType || !pageType) return undefined;
  if (pageType === PageType.PAGE_TYPE_EQUIPMENT_MODEL) return SEARCH_TYPE_BIM_EQUIPMENT_MODEL;
  if (pageType !== PageType.PAGE_TYPE_QUALITY_MODEL) return '';
  return dataType === '图纸文件' ? SEARCH_TYPE_BIM_QUALITY_BLUEPRINT : SEARCH_TYPE_BIM_QUALITY_MODEL;
}
