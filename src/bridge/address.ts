import { BASE_URL } from '#/core/env';
import { hasBridge } from '#/core/hosts';
import { storage } from '#/core/session';
import { fillAddress } from '#/rights/fillAddress';
import { type QueryValues, query } from '#/transport/query';
import { StatisticsHelper } from './StatisticsHelper';

/** Adds values to an address: to its query, or to its route if the page has one after "#/". */
export const withQuery = (address: string, values: QueryValues): string => {
  const text = query(values);
  const hash = address.includes('#/') ? -1 : address.indexOf('#');
  const [start, end] = hash < 0 ? [address, ''] : [address.slice(0, hash), address.slice(hash)];
  const place = start.includes('#/') ? start.slice(start.indexOf('#/')) : start;
  const joint = /[?&]$/.test(place) ? '' : place.includes('?') ? '&' : '?';
  return start + joint + text + end;
};

/** Adds the scheme and host, so that every check reads the address in the same way. */
export const absolute = (address: string): string => {
  try {
    return new URL(address, `${BASE_URL}/`).href;
  } catch {
    // Placeholders and local paths are no valid URLs. Leave them to the web view.
    return address;
  }
};

/** Fills in the placeholders for the user, the project and the client's own web pages. */
export const filled = (address?: string): string =>
  fillAddress(address?.replace('{localPath}', StatisticsHelper.loadLocalPath));

/** Adds the login, tenant and project to the address of a page, but only for the client's own hosts. */
export const withLogin = (address: string): string => {
  const complete = absolute(address);
  if (!hasBridge(complete)) return complete;
  return withQuery(complete, {
    token: storage.getLoginToken(),
    tenantId: storage.getTenantId(),
    projectId: storage.loadProject(null, true),
  });
};

/** The same for a web module that asks for it, with the user's current organisation. */
export const withAuthInfo = (address: string): string => {
  const complete = absolute(address);
  if (!hasBridge(complete)) return complete;
  const tenantId = storage.getTenantId();
  const projectId = storage.loadProject(null, true);
  const { orgId = projectId, orgType = storage.project } = storage.loadLocalConfig(tenantId) ?? {};
  return withQuery(complete, { token: storage.getLoginToken(), tenant: tenantId, projectId, orgId, orgType });
};

/** The address without the login token, so that it can be shown, copied and logged. */
export const withoutToken = (address: string): string =>
  address.replace(/([?&])token=[^&#]*&?/gi, '$1').replace(/[?&](?=#|$)/, '');
