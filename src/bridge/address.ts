import { BASE_URL } from '#/core/env';
import { hasBridge } from '#/core/hosts';
import { storage } from '#/core/session';
import { fillAddress } from '#/rights/fillAddress';
import { type QueryValues, query } from '#/transport/query';
import { StatisticsHelper } from './StatisticsHelper';

/** Adds values to an address: to its query, or to its route where a page keeps its own behind "#/". */
export const withQuery = (address: string, values: QueryValues): string => {
  const text = query(values);
  const hash = address.includes('#/') ? -1 : address.indexOf('#');
  const [start, end] = hash < 0 ? [address, ''] : [address.slice(0, hash), address.slice(hash)];
  const place = start.includes('#/') ? start.slice(start.indexOf('#/')) : start;
  const joint = /[?&]$/.test(place) ? '' : place.includes('?') ? '&' : '?';
  return start + joint + text + end;
};

/** With scheme and host, as every reader of an address understands it. */
export const absolute = (address: string): string => {
  try {
    return new URL(address, `${BASE_URL}/`).href;
  } catch {
    // Placeholders and local paths that no standard describes are for the web view to judge.
    return address;
  }
};

/** Fills in what stands for the user, his project and the client's own web pages. */
export const filled = (address?: string): string =>
  fillAddress(address?.replace('{localPath}', StatisticsHelper.loadLocalPath));

/** Tells a page who opens it and where he stands. A host that is not the client's own learns nothing. */
export const withLogin = (address: string): string => {
  const complete = absolute(address);
  if (!hasBridge(complete)) return complete;
  return withQuery(complete, {
    token: storage.getLoginToken(),
    tenantId: storage.loadLastTenant(),
    projectId: storage.loadProject(null, true),
  });
};

/** The same for a web module that asks for it, with the organisation in which the user stands. */
export const withAuthInfo = (address: string): string => {
  const complete = absolute(address);
  if (!hasBridge(complete)) return complete;
  const tenantId = storage.loadLastTenant();
  const projectId = storage.loadProject(null, true);
  const { orgId = projectId, orgType = storage.project } = storage.loadLocalConfig(tenantId) ?? {};
  return withQuery(complete, { token: storage.getLoginToken(), tenant: tenantId, projectId, orgId, orgType });
};

/** The address as it may be shown, copied and logged. */
export const withoutToken = (address: string): string =>
  address.replace(/([?&])token=[^&#]*&?/gi, '$1').replace(/[?&](?=#|$)/, '');
