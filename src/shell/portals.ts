import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';

/** A module's settings for switching between portals. */
export interface PortalSettings {
  /** A regular expression for the organisation's data. An empty text accepts any project. */
  filterReg?: string | null;
  /** Accepts the projects that match, instead of those that do not. */
  isInclude?: boolean;
  /** Index of the root menu's child that contains the tabs. */
  menuIndex?: number;
  /** Members of the organisation's data to show in place of its name. The first one that is set is used. */
  showFieldKeys?: string[];
}

/** Keeps `filterReg` unchanged, because it is the only setting for which null has a meaning. */
export const portalSettings = (moduleCode = ''): PortalSettings => {
  const given: PortalSettings | undefined = AuthorityUtil.getAvailableModules()[moduleCode]?.extData;
  return { ...readSettings(given), filterReg: given?.filterReg };
};

/** Marks projects of the company's own planning system, which are not used on site. */
const officeProject = '"BusinessCategoryCode":"ERP_Project",';

/**
 * Returns a test for the projects that a module accepts. Undefined if it accepts all. Throws if the pattern is invalid.
 */
export const projectTest = ({ filterReg = officeProject, isInclude = false }: PortalSettings) => {
  if (!filterReg) return undefined;
  const pattern = new RegExp(filterReg);
  return ({ extData = '' }: Organisation) => pattern.test(extData) === isInclude;
};

/** The tenant's organisations. They are only kept in memory, so they may be missing after a reload of the page. */
const loadOrganisations = async (): Promise<Organisation[]> => {
  const held = () => storage.orgData?.[storage.getTenantId()];
  if (!held()) {
    const ok = await new Promise<boolean>((answer) => AuthorityUtil.loadAuthorities(storage.loadProject(), answer));
    if (!ok) throw new Error(t('获取权限失败'));
  }
  return held() ?? [];
};

/** Switches to the organisation that `choose` returns. If there is none, tells the user and returns false. */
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
    showFailure(`${t('打开失败')} ${error instanceof Error ? error.message : ''}`);
  }
  return true;
};
