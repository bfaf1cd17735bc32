import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { tellFailure } from '#/transport/tellFailure';
import { Toast } from '#/widgets/overlay/Toast';

/** How a module wants the user to get from one portal to another. */
export interface PortalSettings {
  /** Text of a pattern for the organisation's data; empty takes any project. */
  filterReg?: string | null;
  /** Takes the projects that match, in place of those that don't. */
  isInclude?: boolean;
  /** Which child of the root menu then holds the tabs. */
  menuIndex?: number;
  /** Members of the organisation's data that name it better than its name; the first that is set counts. */
  showFieldKeys?: string[];
}

/** Of a module's settings this pattern alone can be null on purpose. */
export const portalSettings = (moduleCode = ''): PortalSettings => {
  const given: PortalSettings | undefined = AuthorityUtil.getAvailableModules()[moduleCode]?.extData;
  return { ...readSettings(given), filterReg: given?.filterReg };
};

/** Bought with the company's own planning system, and of no use on a site. */
const officeProject = '"BusinessCategoryCode":"ERP_Project",';

/** Tells which projects a module takes; nothing when it takes all. Throws when the module is set up with no pattern. */
export const projectTest = ({ filterReg = officeProject, isInclude = false }: PortalSettings) => {
  if (!filterReg) return undefined;
  const pattern = new RegExp(filterReg);
  return ({ extData = '' }: Organisation) => pattern.test(extData) === isInclude;
};

/** The tenant's organisations. They live in memory: after a reload of the page they may not be there yet. */
const loadOrganisations = async (): Promise<Organisation[]> => {
  const held = () => storage.orgData?.[storage.getTenantId()];
  if (!held()) {
    const ok = await new Promise<boolean>((answer) => AuthorityUtil.loadAuthorities(storage.loadProject(), answer));
    if (!ok) throw new Error(t('获取权限失败'));
  }
  return held() ?? [];
};

/** Goes to the organisation that `choose` picks; false, and the user is told so, when there is none. */
export const switchPortalTo = async (
  choose: (list: Organisation[]) => Organisation | undefined,
  menuIndex: number | undefined,
  missing: string,
): Promise<boolean> => {
  Toast.loading(`${t('加载中')}...`, 30);
  try {
    const organisation = choose(await loadOrganisations());
    if (!organisation) {
      Toast.info(missing);
      return false;
    }
    await AuthorityUtil.switchPortal({ ...organisation, menuIndex });
    Toast.hide();
  } catch (error) {
    logError('switchPortal', error);
    Toast.hide();
    tellFailure(`${t('打开失败')} ${error instanceof Error ? error.message : ''}`);
  }
  return true;
};
