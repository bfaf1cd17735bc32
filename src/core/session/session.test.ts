import '#/platform/testing/browserStorage';
import type { MenuItem } from '../records';
import { AppStorage } from './AppStorage';
import type { AvailableEntries } from './RightsStorage';

const tenant = '101';
const atHome = (portalType: 'PROJECT' | 'MOBILE', newArchitecture = false) => {
  const session = new AppStorage();
  session.saveLoginTokenExp(4102444800);
  session.saveLoginToken('token', 9001);
  session.saveLastTenant(tenant);
  session.saveTenant(3001);
  session.saveTenantInfo('{"value":{"id":"3001","tenantId":"101","tenantName":"示例建设集团"}}');
  session.setNewArchitecture(newArchitecture, tenant);
  session.savePortalType(portalType);
  session.saveProject(2001, '滨江花园一期');
  session.currentTab = 2;
  return session;
};
const place = (session: AppStorage) => [
  session.getTenantId(),
  session.getMemberId(),
  session.getTenantName(),
  session.loadPortalType(),
  session.loadProject(),
];

describe('logging out', () => {
  const inProject = ['101', '3001', '示例建设集团', 'PROJECT', '2001'];
  const nowhere = ['0', '0', '', '', '2001'];
  test.each([
    ['in a project, to which the next login returns', 'PROJECT', false, inProject],
    ['on the enterprise level', 'MOBILE', false, nowhere],
    ['in a tenant with the newer home', 'PROJECT', true, nowhere],
  ] as const)('%s', (_where, portalType, newArchitecture, after) => {
    const session = atHome(portalType, newArchitecture);
    session.logout();
    expect(place(session)).toEqual(after);
    expect([session.isLogin(), session.getUserId(), session.getLoginTokenExp(), session.currentTab]).toEqual([
      false,
      '0',
      undefined,
      undefined,
    ]);
  });
});

test('the look-ups of dashboards do not overwrite each other', () => {
  const session = atHome('PROJECT');
  const firms = [{ id: 21, coperationName: '示例施工单位' }];
  session.saveCompanies(2001, firms);
  session.saveCompanyPersons('2001', [{ userId: 41 }]);
  session.saveSegmentAndConstrutorCode('2001', 'A1');
  expect([
    session.getCompanies(2001),
    session.getCompanyPersons('2001'),
    session.getSegmentAndConstrutorCode('2001'),
  ]).toEqual([firms, [{ userId: 41 }], 'A1']);
});

test('an expired login does not affect the next one', () => {
  const session = new AppStorage();
  session.saveLoginTokenExp(1);
  session.saveLoginToken('by password', 9001);
  expect(session.checkLoginTokenExp()).toBe(true);
  session.saveLoginToken('by code', 9001);
  expect(session.checkLoginTokenExp()).toBe(false);
});

test.each([
  ['no tenant', '0', 'PROJECT', '2001', false],
  ['a tenant without a project', '101', 'PROJECT', '0', false],
  ['a project', '101', '', '2001', true],
  ['the enterprise level', '101', 'MOBILE', '', true],
])('chosen: %s', (_what, tenantId, portalType, projectId, chosen) => {
  const session = new AppStorage();
  session.saveLastTenant(tenantId);
  session.savePortalType(portalType);
  session.saveProject(projectId, '');
  expect(session.hasChoose()).toBe(chosen);
});

describe('rights', () => {
  const menu = (id: string): [Record<string, MenuItem>] => [{ root: { id, name: '首页', children: [] } }];
  const menus = (id: string): AvailableEntries => ({
    availableMenus: menu(id),
    availableModules: [{}],
    onlineOnlyMenus: [{}],
  });
  const held = (session: AppStorage, projectId: string) =>
    session.loadAuthority('Quality_Check', null, projectId)?.items;

  test('are kept only for the current project and the enterprise level', () => {
    const session = atHome('PROJECT');
    session.setActionRights('Quality_Check', ['BrowseAll'], true, 'MOBILE');
    session.setActionRights('Quality_Check', ['ModifySelf']);
    session.saveProject(2002, '滨江花园二期');
    session.setActionRights('Quality_Check', ['DeleteSelf']);
    expect(['MOBILE', '2001', '2002'].map((id) => held(session, id))).toEqual([
      ['BrowseAll'],
      undefined,
      ['DeleteSelf'],
    ]);
    session.setActionRights('Quality_Check', []);
    expect(held(session, '2002')).toBeUndefined();
  });

  test('of both projects are kept during a temporary visit', () => {
    const session = atHome('PROJECT');
    session.saveLocalConfig({ orgId: 2001, orgType: 'PROJECT' }, tenant);
    session.setActionRights('Quality_Check', ['BrowseAll']);
    session.setTempProjectInfo(tenant, { orgId: 2002, orgType: 'PROJECT', name: '滨江花园二期' });
    session.setActionRights('Quality_Check', ['ModifySelf']);
    session.resetTempProjectInfo(tenant);
    expect(session.loadAuthority('Quality_Check')?.contains('BrowseAll')).toBe(true);
  });

  test('that arrive late for the old project do not replace the menus of the new one', () => {
    const session = atHome('PROJECT');
    session.setActionRightsAll('2002', menus('100'));
    session.setActionRightsAll('2001', { availableModules: [{}] });
    session.setActionRights('Quality_Check', ['BrowseAll'], true, '2001');
    session.saveProject(2002, '滨江花园二期');
    expect(session.loadAuthority('availableMenus')?.items).toEqual(menu('100'));
  });

  test('of one user do not apply to the next', () => {
    const session = atHome('PROJECT');
    session.setActionRights('Quality_Check', ['BrowseAll']);
    session.saveLoginToken('next', 9002);
    expect(session.loadAuthorityWithDefault('Quality_Check').size).toBe(0);
  });
});

describe('a temporary project', () => {
  const start = () => {
    const session = atHome('PROJECT');
    session.saveLocalConfig({ orgId: '2001', orgType: 'PROJECT', menuIndex: 1 }, tenant);
    return session;
  };

  test('returns to the original place, also after a second temporary project', () => {
    const session = start();
    session.setTempProjectInfo(tenant, { orgId: 2002, orgType: 'PROJECT', name: '滨江花园二期' });
    session.setTempProjectInfo(tenant, { orgId: 1, orgType: 'COMPANY', name: '示例建设集团' });
    expect([session.loadProject(), session.loadLocalConfig(tenant)]).toEqual([
      'MOBILE',
      { orgId: 1, orgType: 'COMPANY', menuIndex: 1 },
    ]);
    session.resetTempProjectInfo(tenant);
    expect([session.loadProject(), session.loadLocalConfig(tenant), session.tempConfig]).toEqual([
      '2001',
      { orgId: '2001', orgType: 'PROJECT', menuIndex: 1 },
      undefined,
    ]);
  });

  test('does not pass its new name to the original project', () => {
    const session = start();
    session.saveProject(2001, '滨江花园一期');
    session.setTempProjectInfo(tenant, { orgId: 2002, orgType: 'PROJECT', name: '滨江花园二期' });
    session.renameProject(2002, '滨江花园西区');
    session.resetTempProjectInfo(tenant);
    expect(session.loadCurrentProjectName()).toBe('滨江花园一期');
  });

  test('is ignored if the user is already there', () => {
    const session = start();
    session.setTempProjectInfo(tenant, { orgId: 2001, orgType: 'PROJECT', name: '滨江花园一期' });
    expect(session.tempConfig).toBeUndefined();
  });
});

test('unread messages are counted for each project and never become negative', () => {
  const session = atHome('PROJECT');
  session.updateMessageNumberInfo({ noticeCountUpdate: 2 });
  session.updateMessageNumberInfo({ noticeCountUpdate: 1, markupCountUpdate: -1 });
  expect(session.getMessageNumberInfo()).toEqual({ noticeCount: 3, markupCount: 0 });
  session.saveProject(2002, '滨江花园二期');
  expect(session.getMessageNumberInfo()).toEqual({ noticeCount: 0, markupCount: 0 });
});
