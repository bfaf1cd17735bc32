import { processUrlParams } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { inOrder } from '#/platform/inOrder';
import { worksOffline } from '#/transport/network/connection';
import { type ModuleSource, moduleOfflineData } from '../../moduleOfflineData';
import { MODULE_RECORDS } from '../../storedReplies';
import type { DataTask } from '../items/dataTask';
import { projectQueues } from '../ProjectQueues';
import { TaskItemStates } from '../states';
import { newItem } from '../TaskItem';
import type { TaskQueue } from '../TaskQueue';

export type Source = Pick<DataTask, 'url' | 'taskName'> & Partial<Pick<DataTask, 'method' | 'body' | 'dataKey'>>;

export const read = (taskName: string, url: string): Source => ({ taskName, url });

const moduleRecords = (): Source => {
  const codes = Object.keys(storage.loadAuthority('availableModules')?.items[0] ?? {});
  const taskName = '可用模块配置信息';
  return EditionConfig.getBasisModulesUsePost()
    ? { taskName, url: '/app/modules/queryByCodes', method: 'POST', body: codes }
    : { taskName, url: `/app/modules?codes=${codes}`, dataKey: MODULE_RECORDS };
};

const ofModule = ({ moduleName, name, dataUrl, method }: ModuleSource): Source => ({
  taskName: `${moduleName}-${name || '基础数据'}`,
  url: String(processUrlParams(dataUrl)),
  method: method?.toUpperCase() === 'POST' ? 'POST' : 'GET',
});

/**
 * The requests that every page of the current project may need, as the client sends them, and then those of its
 * modules.
 */
const sources = (): Source[] => {
  const project = storage.loadProject();
  const ofProject = `/pmbasic/projects/${project}`;
  const menus = '/app/portals/menus/byPortalType';
  const rights = '/uaa/auths/moduleAuthTargets';
  const myFirms = `userId=${storage.getMemberId()}&coperationAuthEnums=NBDW,JSDW,SJDW,SGDW,JLDW,ZXDW`;
  return [
    read('当前用户信息', '/admin/users/currentuser'),
    read('租户配置信息', '/construction-basic/tenantConfig?name=Tellan_Mobile_Config'),
    read('用户企业级菜单信息', `${menus}?portalType=MOBILE&portalPlatform=MOBILE`),
    read('用户项目级菜单信息', `${menus}?portalType=PROJECT&portalPlatform=MOBILE&instanceId=${project}`),
    read('用户可用模块信息', `/uaa/auths/availableModules?deptId=${project}`),
    moduleRecords(),
    read('用户消息信息', `/message/messages/summary?platform=MOBILE&deptId=${project}&isRead=false`),
    read('用户单位信息', `${ofProject}/user/coperation/corps`),
    // The department for which the user inspects. A bill would be incomplete without it.
    read('用户部门', `/admin/users/${storage.getMemberId()}/depts?external=false`),
    read('用户协作单位信息', `${ofProject}/coperationCorps?${myFirms}`),
    read('组织树', '/admin/depts/queryByDataScopeWithRoot?keywords=&types=PROJECT'),
    read('项目协作单位', `${ofProject}/coperationCorps/list?withMember=true`),
    read('我所在协作单位', `${ofProject}/coperationCorps/list?${myFirms}`),
    read('水印设置', '/statistic/watermarkSetting/list'),
    read('水印开关', '/statistic/watermarkContentSetting/list'),
    read('标段', `${ofProject}/segments`),
    read('租户特性配置', '/construction-basic/tenantConfig?name=Tellan_Mobile_Custom_Config'),
    read('离线数据权限', `${rights}/Tellan_Offline_Form_Data_For_Mobile?deptId=${project}`),
    read('离线设置权限', `${rights}/Tellan_Offline_Setting_For_Mobile?deptId=${project}`),
    read('施工单位信息', `${ofProject}/supporters?deptTypeEnums=SGDW`),
    read('单体', `${ofProject}/buildings`),
    read('安全水印配置', '/basis/sysconfig/configs/global_page_watermark'),
    ...moduleOfflineData()
      .filter(({ dataUrl }) => dataUrl)
      .map(ofModule),
  ];
};

const asked = ({ url, body }: Source): string => JSON.stringify([url, body]);

/** Adds missing items. With `renews`, also replaces those whose request has changed. */
const update = async (
  queue: TaskQueue<DataTask>,
  wanted: ReadonlyMap<string, Source>,
  renews: boolean,
): Promise<TaskQueue<DataTask>> => {
  await queue.load();
  const items = [...wanted].flatMap(([dataKey, source]) => {
    const known = queue.findTaskByDataKey(dataKey);
    if (known && !(renews && asked(known) !== asked(source))) return [];
    const item = { method: 'GET' as const, ...source, dataKey, taskItemState: TaskItemStates.taskPending };
    return known ? { ...known, ...item } : newItem<DataTask>(item);
  });
  return items.length ? queue.addTask(...items) : queue;
};

/** Two updates at the same time would both add the missing items. */
const turns = inOrder();

/**
 * The queue of the project's basic data. Items wait for their download if they are new, or if their request has changed
 * with the project's modules. `more` adds further requests.
 */
export const loadBasicDataQuene = (more: readonly Source[] = []): Promise<TaskQueue<DataTask>> => {
  const { basicDataTask } = projectQueues();
  const wanted = new Map([...more, ...sources()].map((source) => [source.dataKey ?? source.url, source]));
  // In offline mode a project shows fewer modules than it has, so the requests must not change.
  const renews = !worksOffline();
  return turns('basicData', () => update(basicDataTask, wanted, renews));
};
