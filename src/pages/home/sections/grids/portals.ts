import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import type { MenuEntry } from '#/pages/common/menu';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { endSession } from '#/services/endSession';
import { Toast } from '#/widgets/Toast';

interface Filter {
  /** Text of a pattern for the organisation's data; empty takes any project. */
  filterReg?: string | null;
  /** Takes the projects that match, in place of those that don't. */
  isInclude?: boolean;
  menuIndex?: number;
}

/** Bought with the company's own planning system, and of no use on a site. */
const officeProject = '"BusinessCategoryCode":"ERP_Project",';

export const findFirstProject = (
  list: Organisation[],
  { filterReg = officeProject, isInclude = false }: Filter,
): Organisation | undefined => {
  const projects = list.filter(({ type, extData }) => type === storage.project && extData);
  if (!filterReg) return projects[0];
  const pattern = new RegExp(filterReg);
  return projects.find(({ extData = '' }) => pattern.test(extData) === isInclude);
};

/** The list lives in memory: after a reload of the page it may not be there yet. */
const loadOrganisations = async (): Promise<Organisation[]> => {
  const held = () => storage.orgData?.[storage.loadLastTenant()];
  if (!held()) {
    const ok = await new Promise<boolean>((answer) => AuthorityUtil.loadAuthorities(storage.loadProject(), answer));
    if (!ok) throw new Error(t('获取权限失败'));
  }
  return held() ?? [];
};

const enter = async (
  entry: MenuEntry,
  choose: (list: Organisation[], filter: Filter) => Organisation | undefined,
  missing: string,
): Promise<void> => {
  Toast.loading(`${t('加载中')}...`, 30);
  try {
    const filter: Filter = { ...AuthorityUtil.getModuleInfoByCode(entry.moduleCode)?.extData };
    const organisation = choose(await loadOrganisations(), filter);
    if (organisation) {
      await AuthorityUtil.switchPortal({ ...organisation, menuIndex: filter.menuIndex });
      Toast.hide();
      return;
    }
    Toast.info(missing);
    await endSession();
  } catch (error) {
    logError('switchPortal', error);
    Toast.info(`${t('打开失败')} ${error instanceof Error ? error.message : ''}`);
  }
};

/** Goes to the first project that is meant for sites. */
export const enterProject = (entry: MenuEntry): Promise<void> =>
  enter(entry, findFirstProject, t('未找到项目信息, 请稍后重试'));

/** Goes to the top of the organisation. */
export const enterEnterprise = (entry: MenuEntry): Promise<void> =>
  enter(entry, ([first]) => first, t('未找到组织信息, 请稍后重试'));
