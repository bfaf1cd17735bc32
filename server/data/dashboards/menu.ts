/*
 * Describes the menu as flat rows, which `menu` receives once, when the module is loaded. The
 * first two entries of a row are its own id and that of its parent, so the tree follows from these
 * references: 2422 lies below 2420, that below 2410, and that below 2400, whose parent is empty.
 * The fifth entry names a view, and the sixth adds options such as an icon or a module code.
 */
import { type MenuSeed, menu } from '../menus';

/**
 * These codes must equal the module codes in features/dashboards.ts, where the modules also carry
 * the ids of their menu rows, such as 2421 for this one.
 */
const building = 'Tellan_Project_Build_Node_For_Mobile';
const internal = 'Tellan_Project_Internal_Node_For_Mobile';
const news = 'Demo_News_For_Mobile';

/**
 * Without a module code the spread adds nothing, so the member is absent instead of undefined.
 */
const app = (icon: string, moduleCode?: string): MenuSeed[5] => ({ icon, ...(moduleCode && { moduleCode }) });

/**
 * A row without a view needs undefined in fifth place, as 2436 has, so that its options stay in
 * sixth place.
 */
const seeds: MenuSeed[] = [
  ['2400', '', 'enterprise', '企业门户'],
  ['2410', '2400', 'home', '首页', 'EnterpriseMainPage'],
  ['2411', '2410', 'left', '左侧', 'leftBarItem'],
  ['2412', '2411', 'orgs', '组织', 'GlobalLeftDrawerBarItemView'],
  ['2413', '2410', 'right', '右侧', 'rightBarItem'],
  ['2414', '2413', 'message', '消息', 'MainRightMessageBarItemView', app('icon_my_message_white')],
  ['2415', '2413', 'message.count', '未读消息', 'NumberMessageBadgeView'],
  ['2420', '2410', 'plan', '计划跟踪', 'PlanTrackingSectionView'],
  ['2421', '2420', 'plan.building', '楼栋节点', 'BuildNodePage', app('icon_main_building', building)],
  ['2422', '2420', 'plan.internal', '内控节点', 'InternalNodePage', app('icon_main_stages', internal)],
  ['2425', '2410', 'projects', '我的项目', 'MyProjectSectionView'],
  [
    '2426',
    '2425',
    'projects.1',
    '在建项目',
    'MyProjectPage',
    app('icon_sets_project', 'Demo_Projects_Building_For_Mobile'),
  ],
  [
    '2427',
    '2425',
    'projects.2',
    '竣工项目',
    'MyProjectPage',
    app('icon_main_acceptance_form', 'Demo_Projects_Completion_For_Mobile'),
  ],
  [
    '2428',
    '2425',
    'projects.3',
    '入伙项目',
    'MyProjectPage',
    app('icon_participant_yz', 'Demo_Projects_Join_For_Mobile'),
  ],
  ['2430', '2410', 'apps', '常用应用', 'CommonApplicationSectionView'],
  ['2431', '2430', 'search', '楼栋检索', 'BuildingRetrievalPage', app('icon_main_find')],
  ['2432', '2430', 'analysis', '运营分析', 'AnalysisMainPage', app('icon_main_statistics')],
  ['2433', '2430', 'weekly', '周报', 'WeeklyPage', app('icon_main_log')],
  ['2434', '2430', 'garage', '车库', 'GaragePage', app('icon_main_vehicles')],
  ['2435', '2410', 'follow', '关注', 'FollowSectionView'],
  ['2436', '2435', 'report', '管理报表', undefined, { ...app('icon_main_board'), path: 'ManagementReportPage#all' }],
  ['2440', '2400', 'internal', '内控计划', 'InternalMainPage', app('icon_tab_check_point')],
  ['2441', '2440', 'assess', '考核', 'AssessmentView'],
  ['2442', '2440', 'form', '管理报表', 'ReportFormView'],
  ['2450', '2400', 'design', '设计看板', 'PellovDashboardPage', app('icon5_tab_kan_ban')],
  ['2460', '2400', 'news', '资讯', 'NewModalPage', app('icon_my_message_white')],
  ['2461', '2460', 'top', '顶部', 'header'],
  ['2462', '2461', 'news.top', '要闻', 'NewsCarouselView', { moduleCode: news }],
  ['2463', '2460', 'warnings', '设备预警', 'SectionNewsCarouselView', { moduleCode: 'Demo_Device_Warning_For_Mobile' }],
  ['2464', '2460', 'news.list', '新闻', 'NewsScrollView', { moduleCode: news }],
  ['2490', '2400', 'mine', '我的', 'MySettingPage'],
  ['2491', '2490', 'logout', '退出登录', 'LogoutItemView'],
];

/** The menu of an enterprise whose management uses dashboards to follow its projects. */
export const dashboardsMenu = menu(seeds);
