/** A user's membership in a tenant. Bills, lists of people and rights use the member id. */
export interface Member {
  id: string;
  tenantId: string;
  role: Role;
}

/** Without a role, it is derived from the firm for which the person works. */
type Membership = Omit<Member, 'role'> & { role?: Role };

/** The person's role on the site. It determines the rights in the modules. */
export type Role = 'manager' | 'inspector' | 'responsible' | 'reviewer';

export interface Account {
  id: string;
  username: string;
  name: string;
  /** Description for the table that is printed at the start. */
  about: string;
  phone: string;
  email: string;
  password: string;
  members: Membership[];
}

export const demoPassword = 'demo1234';
/** The code in every text message and e-mail of this server. */
export const messageCode = '123456';

type Seed = [id: string, username: string, name: string, about: string, phone: string, members: Member[]];

const seeds: Seed[] = [
  ['9001', 'zhanggong', '张工', '管理，全部权限', '13800000001', [{ id: '3001', tenantId: '101', role: 'manager' }]],
  ['9031', 'zhangjian', '张检', '业主工程部，检查', '13800000031', [{ id: '31', tenantId: '101', role: 'inspector' }]],
  ['9041', 'ligong', '李工', '建工一公司，整改', '13800000041', [{ id: '41', tenantId: '101', role: 'responsible' }]],
  ['9051', 'wangjian', '王监', '监理公司，复查', '13800000051', [{ id: '51', tenantId: '101', role: 'reviewer' }]],
  [
    '9061',
    'wangwu',
    '王五',
    '两个租户',
    '13800000061',
    [
      { id: '61', tenantId: '101', role: 'responsible' },
      { id: '62', tenantId: '102', role: 'manager' },
    ],
  ],
  ['9302', 'lina', '李娜', '新版首页', '13800003002', [{ id: '3002', tenantId: '102', role: 'manager' }]],
  ['9303', 'chenxi', '陈曦', '深蓝主题', '13800003003', [{ id: '3003', tenantId: '103', role: 'manager' }]],
  ['9304', 'zhoumin', '周敏', '经营看板，全部权限', '13800003004', [{ id: '3004', tenantId: '104', role: 'manager' }]],
  ['9305', 'heqiang', '何强', '经营看板，只读', '13800003005', [{ id: '3005', tenantId: '104', role: 'inspector' }]],
];

export const accounts = (): Account[] =>
  seeds.map(([id, username, name, about, phone, members]) => ({
    id,
    username,
    name,
    about,
    phone,
    email: `${username}@example.com`,
    password: demoPassword,
    members,
  }));
