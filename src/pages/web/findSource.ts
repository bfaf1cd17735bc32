import { absolute, filled, withAuthInfo, withQuery } from '#/bridge/address';
import { processUrlParams } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { WebPageSource } from '#/platform/window/WebPage';
import { findModule, getMenuInfoById, getModuleThirdUrl } from '#/rights/modules';

/** The content of a web page: an address, a text, or the web module of a menu entry. */
export interface WebTarget {
  source?: WebPageSource | null;
  url?: string;
  html?: string;
  menuId?: Id;
  moduleCode?: string;
  businessCode?: string;
  /** Adds the user and the organisation to the address. */
  needAuthInfo?: boolean;
}

/** The named module or, if there is no name, that of the menu entry. */
export const moduleOf = ({ menuId, moduleCode }: WebTarget) => {
  const code = moduleCode || (menuId ? getMenuInfoById(menuId).moduleCode : undefined);
  return { code, extData: findModule(code)?.extData };
};

const moduleAddress = async (target: WebTarget): Promise<string | undefined> => {
  const { code, extData } = moduleOf(target);
  if (extData?.staticUrl) return filled(extData.staticUrl);
  // Older module records misspell the name.
  const business = extData?.businessCode || extData?.bussinessCode || target.businessCode;
  return filled(await getModuleThirdUrl(business ? String(business) : undefined, null, null, code));
};

/** Resolves to null if nothing is configured. Rejects if the server does not answer. */
export const findSource = async (target: WebTarget): Promise<WebPageSource | null> => {
  const { source, url, html, needAuthInfo } = target;
  if (source && 'html' in source) return source;
  const address = source?.uri || url;
  if (address) return { uri: needAuthInfo ? withAuthInfo(address) : absolute(address) };
  if (html) return { html };
  const uri = await moduleAddress(target);
  return uri ? { uri: withQuery(absolute(uri), { lang: processUrlParams('{lang}') }) } : null;
};
