import { getWebCode } from '#/core/constants';
import { BrowseAll, BrowseGrant, BrowsePublish, BrowseSelf, BrowseUnit, hasRights } from '../actionRights';

const reads = [BrowseAll, BrowseSelf, BrowseGrant, BrowseUnit];
/** Who may see what is published sees drawings and models, but no project documents. */
const readsPublished = [...reads, BrowsePublish];

/** Takes the code of the phone module; the rights are those of its web side. */
export const isDocBrowser = (moduleCode: string | null = null): boolean =>
  moduleCode ? hasRights(getWebCode(moduleCode), reads) : false;
export const isDocProjectBrowser = (): boolean => hasRights('Tellan_Document', reads);
export const isDocDrawingBrowser = (): boolean => hasRights('Tellan_Model_Drawing', readsPublished);
export const isDocModelBrowser = (): boolean => hasRights('Tellan_Model_Document', readsPublished);
