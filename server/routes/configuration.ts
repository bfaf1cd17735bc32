import type { Context } from '../context';
import { featureSettings } from '../data/features';
import { tenants } from '../data/tenants';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';

const platform = '0';
const mobileSettings = 'Tellan_Mobile_Custom_Config';
const updateSettings = 'Tellan_Mobile_Config';

/** Saved JSON texts by tenant and name. */
const tenantConfigs = () =>
  new Map([
    [`${platform} ${updateSettings}`, '{}'],
    ...tenants.map((one): [string, string] => [
      `${one.id} ${mobileSettings}`,
      JSON.stringify({ ...one.mobileSettings, ...featureSettings(one.id) }),
    ]),
  ]);

const keyOf = (context: Context, name: string) =>
  `${context.tenantId === platform ? platform : context.member.tenantId} ${name}`;

function readConfig(context: Context) {
  const name = context.query('name');
  const value = context.state.of(tenantConfigs).get(keyOf(context, name));
  return value === undefined ? { name } : { name, value };
}

/** Settings of the whole platform may be changed by whoever manages one of its tenants. */
function checkManager(context: Context) {
  const { tenantId, user } = context;
  const places = tenantId === platform ? user.members : [context.member];
  if (!places.some((one) => one.role === 'manager')) throw new Refusal(403, '您没有操作权限');
}

function writeConfig(context: Context) {
  checkManager(context);
  const { name, value } = context.body<{ name: string; value: string }>('name', 'value');
  context.state.of(tenantConfigs).set(keyOf(context, name), value);
}

function removeConfig(context: Context) {
  checkManager(context);
  context.state.of(tenantConfigs).delete(keyOf(context, context.query('name')));
}

const systemConfigs = () =>
  new Map<string, object>([
    ['global_page_watermark', { data: false }],
    ['external.enterprise.disabled', { data: false }],
  ]);

const readSystem = (context: Context) => context.state.of(systemConfigs).get(context.param('name')) ?? { data: null };

function writeSystem(context: Context) {
  checkManager(context);
  context.state.of(systemConfigs).set(context.param('name'), context.body());
}

export const routes = [
  get('/construction-basic/tenantConfig', readConfig, 'user'),
  post('/construction-basic/tenantConfig', writeConfig, 'user'),
  del('/construction-basic/tenantConfig', removeConfig, 'user'),
  get('/basis/sysconfig/configs/:name', readSystem, 'user'),
  put('/basis/sysconfig/configs/:name', writeSystem, 'user'),
  // No newer client is known here.
  get('/app/sysinfo', () => ({}), 'user'),
];
