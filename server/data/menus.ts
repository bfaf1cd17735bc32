/**
 * An entry in a portal's menu. `children` is also required for entries without any. Otherwise, the client hides them.
 */
interface MenuEntry {
  id: string;
  parentId: string;
  /**
   * Not unique across menus: 'home' is entry 110 in the project menu and 510 in the enterprise
   * menu. Use the id to tell entries apart.
   */
  code: string;
  name: string;
  /**
   * Missing if the seed has none, as with the root of each portal.
   */
  type?: string;
  /** Takes precedence over `type`. Parameters for the page follow after "#". */
  path?: string;
  /** Name of an icon in public/icons. Tabs and apps without one get a default icon. */
  icon?: string;
  /**
   * Several entries may name the same module, as 123, 151 and 162 do.
   */
  moduleCode?: string;
  /** 1: the entry is a tab at the bottom of a page. */
  showType?: number;
  /**
   * Ids of the direct children, in the order of the seed list.
   */
  children: string[];
  /**
   * Settings whose keys depend on the type. Entries of type SettingRowItemView name their page in
   * `config.path`, not in the entry's own `path`.
   */
  config?: Record<string, unknown>;
  /**
   * Among the seeds here, only those made with `siteApp` set this.
   */
  extData?: { onlineOnly: boolean };
}

/**
 * Covers only what has no place of its own in the seed. `children` is left out on purpose, as
 * `menu` works it out from the parents.
 */
type Extra = Pick<MenuEntry, 'path' | 'icon' | 'moduleCode' | 'showType' | 'config' | 'extData'>;

/** An entry with its parent. The parent's list of children is derived from it. */
export type MenuSeed = [id: string, parentId: string, code: string, name: string, type?: string, extra?: Extra];

/**
 * Turns seeds into entries in the same order, so the order of the seeds is the order of siblings.
 * In the project menu, 110 gets the children 111, 130, 120, 140, 150 and 160, with 130 before 120
 * because it is listed first. The whole list is searched for each entry, so a child may stand
 * before its parent. An entry whose parent is not in the list is still returned, but no other
 * entry refers to it.
 */
export function menu(entries: MenuSeed[]) {
  // Every entry gets `children`, if only an empty array. A missing `type` leaves out the key, and
  // a missing `extra` spreads to nothing.
  return entries.map(
    ([id, parentId, code, name, type, extra]): MenuEntry => ({
      id,
      parentId,
      code,
      name,
      ...(type && { type }),
      ...extra,
      children: entries.filter((entry) => entry[1] === id).map((entry) => entry[0]),
    }),
  );
}

/**
 * Serves both as a module code and as the code of entry 123, and is shared with the new home menu,
 * so a change here reaches all of them.
 */
const documents = 'Tellan_Document_For_Mobile';

/**
 * For entries that need an icon and a module. Further settings are added by spreading the result,
 * as entry 1905 does with its `config`.
 */
const app = (icon: string, moduleCode: string): Extra => ({ icon, moduleCode });
/** An app that can also be used without a network. */
const siteApp = (icon: string, moduleCode: string): Extra => ({
  ...app(icon, moduleCode),
  extData: { onlineOnly: false },
});

/**
 * A tree written as a flat list: 100 is the root, 110 the home page with its sections, and 190 the
 * user's own page. The id 190 must stay, because `wayOut` names it as its parent and
 * `withWebPages` looks for it. The logout is not part of this list. It has to be added before
 * `menu` runs, since otherwise 190 would not list it among its children.
 */
export const projectMenu: MenuSeed[] = [
  ['100', '', 'project', '项目门户'],
  ['110', '100', 'home', '首页', 'ProjectMainPage'],
  ['111', '110', 'left', '左侧', 'leftBarItem'],
  ['112', '111', 'projects', '项目', 'MainLeftDrawerBarItemView'],
  ['113', '111', 'orgs', '组织', 'GlobalLeftDrawerBarItemView'],
  ['130', '110', 'todo.offline', '待办任务', 'SectionTaskApprovalView', { moduleCode: 'TaskList_Module_For_Mobile' }],
  ['120', '110', 'site', '现场管理', 'SectionSmallItemsView'],
  [
    '1905',
    '120',
    'mytodo',
    '安全巡检待办',
    'MyToDoListPage',
    { ...app('icon_main_todo', 'Demo_Task_For_Mobile'), config: { pageType: 'PAGE_TYPE_TODO' } },
  ],
  [
    '121',
    '120',
    'quality.offline',
    '质量检查',
    'QualityModulePage',
    siteApp('icon_sets_quality', 'Tellan_Integration_Quality_Manage_For_Mobile'),
  ],
  [
    '122',
    '120',
    'safety.offline',
    '安全检查',
    'SafetyModulePage',
    siteApp('icon_participant_sg', 'Tellan_Integration_Safety_Manage_For_Mobile'),
  ],
  ['123', '120', documents, '文档中心', 'DocProjectMainPage', app('icon_main_documents', documents)],
  ['124', '120', 'board', '巡检看板', 'ThirdPage', app('icon_main_board', 'Demo_Board_For_Mobile')],
  ['140', '110', 'fav', '常用应用', 'MyFavoriteApps'],
  ['150', '110', 'all', '全部应用', 'SectionGroupItemsView', { config: { collapse: true } }],
  ['151', '150', 'doc1', '项目资料', 'DocProjectMainPage', app('icon_main_archive', documents)],
  ['160', '110', 'grid', '资料管理', 'SectionGridItemsViewBlue'],
  ['161', '160', 'doc2', '施工图纸', 'DocVersionListPage', app('icon_main_drawing', 'Demo_Drawing_For_Mobile')],
  ['162', '160', 'doc3', '项目文档', 'DocProjectMainPage', app('icon_main_minutes', documents)],
  ['190', '100', 'mine', '我的', 'MySettingPage'],
  ['192', '190', 'password', '重置密码', 'ChangePwdItemView'],
  ['193', '190', 'clean', '清除缓存', 'CleanItemView'],
  ['194', '190', 'upgrade', '版本信息', 'UpgradeItemView'],
  ['195', '190', 'feedback', '意见反馈', 'SettingRowItemView', { config: { path: 'FeedbackPage' } }],
  ['196', '190', 'about', '关于', 'SettingRowItemView', { config: { path: 'AboutPage' } }],
  ['197', '190', 'tenant', '租户配置', 'SettingRowItemView', { config: { path: 'TenantConfigPage' } }],
];
/** The logout is the last of the user's own entries. Features add theirs before it. */
export const wayOut: MenuSeed = ['191', '190', 'logout', '退出登录', 'LogoutItemView'];

/**
 * Has its own root and ids from 500 up, so none of them clash with those of the project menu.
 * Unlike there, the logout is already included. Entry 521 passes undefined as its type to keep the
 * extras in sixth place.
 */
export const enterpriseMenu: MenuSeed[] = [
  ['500', '', 'enterprise', '企业门户'],
  ['510', '500', 'home', '企业首页', 'EnterpriseMainPage'],
  ['511', '510', 'left', '左侧', 'leftBarItem'],
  ['512', '511', 'orgs', '组织', 'GlobalLeftDrawerBarItemView'],
  ['520', '510', 'enter', '进入项目', 'SectionProjectItemsView'],
  ['521', '520', 'first', '默认项目', undefined, { icon: 'icon_participant_yz' }],
  ['590', '500', 'mine', '我的', 'MySettingPage'],
  ['591', '590', 'logout', '退出登录', 'LogoutItemView'],
];

/**
 * Belongs to the pages inside the two web tabs. The tabs themselves, 170 and 172, carry only an
 * icon.
 */
const webModule: Extra = { moduleCode: 'Demo_Web_For_Mobile' };

/** Home pages with a web module. One tenant has them between its home page and the user's own tab. */
const webPages: MenuSeed[] = [
  ['170', '100', 'web.enterprise', '企业看板', 'H5MainPageLTR', { icon: 'icon_main_bi_kan_ban' }],
  ['171', '170', 'web.enterprise.page', '企业看板', 'ThirdView', webModule],
  ['172', '100', 'web.project', '项目看板', 'H5ProjectPage', { icon: 'icon_main_gong_zuo_tai' }],
  ['173', '172', 'web.project.page', '项目看板', 'ThirdView', webModule],
];
/**
 * Puts the web pages directly before entry 190, because the position in the list decides the order
 * of the tabs: the children of 100 become 110, 170, 172 and 190. Call it on the seeds before
 * `menu`, which derives the children. The given list is not changed, and a list without 190, such
 * as the enterprise menu, comes back with the same seeds.
 */
export const withWebPages = (seeds: MenuSeed[]): MenuSeed[] =>
  seeds.flatMap((seed) => (seed[0] === '190' ? [...webPages, seed] : [seed]));

/**
 * The menu of the new home page, with both levels in one list sorted by `orderNum`. Entries without children need a
 * module or `ignoreAuth`.
 */
export const newHomeMenu = [
  { id: '210', icon: 'icon_main_main_page', name: '门户', type: 'PortalHomeScreen', orderNum: 1 },
  {
    id: '211',
    parentId: '210',
    name: '企业门户',
    type: 'ThirdView',
    moduleCode: 'Demo_Portal_For_Mobile',
    orderNum: 1,
  },
  { id: '220', icon: 'icon_main_bi_kan_ban', name: '看板', type: 'DashboardHomeScreen', orderNum: 2 },
  {
    id: '221',
    parentId: '220',
    name: '经营看板',
    type: 'ThirdView',
    moduleCode: 'Demo_Dashboard_For_Mobile',
    orderNum: 1,
  },
  { id: '230', icon: 'icon_main_gong_zuo_tai', name: '工作台', type: 'WorksScreen', orderNum: 3 },
  { id: '231', parentId: '230', name: '左侧', type: 'leftBarItem', orderNum: 1 },
  { id: '232', parentId: '231', name: '组织', type: 'OrgWorksBarItem', ignoreAuth: true, orderNum: 1 },
  { id: '240', parentId: '230', name: '项目应用', config: { portalType: 'PROJECT' }, orderNum: 2 },
  { id: '241', parentId: '240', name: '常用应用', type: 'MyFavoriteApps', ignoreAuth: true, orderNum: 1 },
  { id: '242', parentId: '240', name: '现场管理', type: 'SectionGroupItemsView', orderNum: 2 },
  {
    id: '243',
    code: 'quality.offline',
    icon: 'icon_sets_quality',
    parentId: '242',
    name: '质量检查',
    type: 'QualityModulePage',
    moduleCode: 'Tellan_Integration_Quality_Manage_For_Mobile',
    orderNum: 1,
  },
  {
    id: '244',
    icon: 'icon_main_documents',
    parentId: '242',
    name: '文档中心',
    type: 'DocProjectMainPage',
    moduleCode: documents,
    orderNum: 2,
  },
  {
    id: '245',
    icon: 'icon_main_offline',
    parentId: '242',
    name: '离线设置',
    type: 'OffineDataManagerPage',
    ignoreAuth: true,
    orderNum: 3,
  },
  { id: '250', parentId: '230', name: '企业应用', config: { portalType: 'ENTERPRISE' }, orderNum: 3 },
  { id: '251', parentId: '250', name: '集团管理', type: 'SectionGroupItemsView', orderNum: 1 },
  {
    id: '252',
    icon: 'icon_main_board',
    parentId: '251',
    name: '巡检看板',
    type: 'ThirdPage',
    moduleCode: 'Demo_Board_For_Mobile',
    orderNum: 1,
  },
  { id: '290', icon: 'icon_main_mine', name: '我的', type: 'ProfileScreen', orderNum: 9 },
  { id: '291', parentId: '290', name: '设置', type: 'SettingGroupView', orderNum: 1 },
  { id: '292', parentId: '291', name: '重置密码', type: 'ChangePwdItemView', ignoreAuth: true, orderNum: 1 },
  { id: '293', parentId: '291', name: '版本信息', type: 'UpgradeItemView', ignoreAuth: true, orderNum: 2 },
].map((entry) => ({ ...entry, visible: true }));
