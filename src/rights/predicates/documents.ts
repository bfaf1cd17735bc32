import { getWebCode } from '#/core/constants';
import { BrowseAll, BrowseGrant, BrowsePublish, BrowseSelf, BrowseUnit, hasRights } from '../actionRights';

const reads = [BrowseAll, BrowseSelf, BrowseGrant, BrowseUnit];
/** The right to see published documents applies to drawings and models, but not to project documents. */
const readsPublished = [...reads, BrowsePublish];

/** `moduleCode` is that of the phone module. The rights belong to the corresponding web module. */
export const isDocBrowser = (moduleCode: string | null = null): boolean =>
  moduleCode ? hasRights(getWebCode(moduleCode), reads) : false;
export const isDocProjectBrowser = (): boolean => hasRights('Tellan_Document', reads);
export const isDocDrawingBrowser = (): boolean => hasRights('Tellan_Model_Drawing', readsPublished);
export const isDocModelBrowser = (): boolean => hasRights('Tellan_Model_Document', readsPublished);
