import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { send } from '#/platform/http';
import { query } from '#/transport/query';
import { loginSettings } from './loginSettings';

/** The value of a hidden field of the sign-in page. */
const hiddenField = (page: string, name: string): string =>
  new RegExp(`<input\\s+type="hidden"\\s+name="${name}"\\s+value="(\\S+?)"\\s*/>`, 'i').exec(page)?.[1] ?? '';

const addressValue = (address: string, name: string): string | undefined =>
  new RegExp(`[?&]?${name}=([^&]+)`, 'i').exec(address)?.[1];

const exchange = async (url: string, body: string): Promise<string | null> => {
  const answer = await send({
    url,
    method: 'POST',
    credentials: 'include',
    headers: {
      'Content-Type': 'application/x-www-form-urlencoded',
      host: BASE_CONFIG.INNER_HOST_URL_BASE,
      Accept: 'text/html,application/xhtml+xml,application/xml;q=0.9,*/*;q=0.8',
    },
    body,
  });
  const ticket = addressValue(answer.url, 'token') ?? addressValue(answer.url, 'ticket');
  if (!ticket) return null;
  await send({ url: `${BASE_URL}/login?ticket=${ticket}`, method: 'GET', credentials: 'include' });
  return ticket;
};

/**
 * Signs in on the page of the customer's own network and returns its ticket as the login token, or null if it refuses.
 */
export const qxLogin = async (loginName: string, password: string): Promise<string | null> => {
  const url = loginSettings.innerHostUrl;
  const page = await (await send({ url, method: 'GET', credentials: 'include' })).text();
  const form = query({
    username: loginName,
    password,
    lt: hiddenField(page, 'lt'),
    execution: hiddenField(page, 'execution'),
    _eventId: 'submit',
    submit: '登  录',
  });
  return exchange(url, form).catch((error: unknown) => {
    console.log('qxLogin', String(error));
    return null;
  });
};
