import type { Context } from '../context';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';
import { isForPlatform, savedSettings } from '../tenantSettings';

function readConfig(context: Context) {
  const name = context.query('name');
  const value = savedSettings(context, name).read();
  return value === undefined ? { name } : { name, value };
}

/** Managers of any tenant may change the settings of the platform. */
function checkManager(context: Context) {
  const places = isForPlatform(context) ? context.user.members : [context.member];
  if (!places.some((one) => one.role === 'manager')) throw new Refusal(403, '您没有操作权限');
}

function writeConfig(context: Context) {
  checkManager(context);
  const { name, value } = context.body<{ name: string; value: string }>('name', 'value');
  savedSettings(context, name).write(value);
}

function removeConfig(context: Context) {
  checkManager(context);
  savedSettings(context, context.query('name')).remove();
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
  // An empty reply means that there is no newer client.
  get('/app/sysinfo', () => ({}), 'user'),
];
