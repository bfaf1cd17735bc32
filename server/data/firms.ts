import type { Role } from './accounts';
import { people } from './people';
import { projects } from './projects';
import { tenantOf } from './tenants';

/** A person's role in a firm on one project. */
export interface FirmRole {
  id: number;
  userId: number;
  name: string;
  phone: string;
  title: string;
  active: boolean;
  loginName?: string;
  /** The person's position in the project, and its duration in days. −1 means until the end of the project. */
  roleId?: number;
  authPeriod?: number | string;
}

/** A firm on a project. */
export interface Firm {
  id: number;
  projectId: string;
  /** The firm's organisation. Bills refer to the firm by this id. */
  deptId: number;
  /** The firm itself, the same on all projects. */
  coperationId: number;
  coperationName: string;
  /** The contractor's code in the sections of the site. */
  code?: string;
  /** JSDW is the owner, NBDW an internal department of the owner, SGDW the contractor, JLDW the supervisor. */
  coperationAuthEnum: string;
  coperationRoles: FirmRole[];
}

/** A firm that can be added to projects. */
export interface Partner {
  id: number;
  tenantId: string;
  name: string;
  categoryName: string;
  code?: string;
  [detail: string]: unknown;
}

type Seed = [id: number, deptId: number, partnerId: number, unit: string];

const firmsOf101: Seed[] = [
  [701, 1, 903, 'JSDW'],
  [23, 400, 902, 'NBDW'],
  [21, 200, 900, 'SGDW'],
  [22, 300, 901, 'JLDW'],
];

const firmsOf103: Seed[] = [
  [701, 20, 920, 'JSDW'],
  [23, 21, 923, 'NBDW'],
];

const firmsOf104: Seed[] = [
  [701, 12, 930, 'JSDW'],
  [21, 210, 900, 'SGDW'],
  [24, 220, 905, 'SGDW'],
];

const firmCodes: Record<number, string> = { 900: 'JG1', 905: 'JG2' };

/** People who work for a firm besides their own department, by the firm's organisation. */
const alsoWork: Record<number, number[]> = { 21: [3003], 210: [3004] };

export const partners = (): Partner[] => [
  { id: 900, tenantId: '101', name: '建工一公司', categoryName: '施工单位' },
  { id: 901, tenantId: '101', name: '监理公司', categoryName: '监理单位' },
  { id: 902, tenantId: '101', name: '业主工程部', categoryName: '内部单位' },
  { id: 903, tenantId: '101', name: '示例建设集团', categoryName: '建设单位' },
  { id: 904, tenantId: '101', name: '幕墙专业公司', categoryName: '专项单位' },
  { id: 905, tenantId: '104', name: '建工二公司', categoryName: '施工单位' },
  { id: 910, tenantId: '102', name: '新城建设', categoryName: '建设单位' },
  { id: 920, tenantId: '103', name: '示例置业', categoryName: '建设单位', code: 'SLZY' },
  {
    id: 921,
    tenantId: '103',
    name: '云杉建工',
    categoryName: '施工单位',
    code: 'YSJG',
    grade: '一级',
    orgCode: '91330100MA27',
    regCapital: 500,
    scope: '房屋建筑工程',
    contactor: '沈建',
    phone: '13800000921',
    address: '云杉路1号',
  },
  { id: 922, tenantId: '103', name: '云杉监理', categoryName: '监理单位', code: 'YSJL' },
  { id: 923, tenantId: '103', name: '工程管理部', categoryName: '内部单位', code: 'NBDW' },
  { id: 930, tenantId: '104', name: '示例地产', categoryName: '建设单位' },
];

export function firms(startedAt: number): Firm[] {
  const everybody = people();
  const known = partners();
  return projects(startedAt).flatMap(({ id: projectId, tenantId }, index) => {
    const root = Number(tenantOf(tenantId).rootOrgId);
    const owner = known.find((one) => one.tenantId === tenantId)?.id ?? 0;
    const seeds = { 101: firmsOf101, 103: firmsOf103, 104: firmsOf104 }[tenantId] ?? [
      [701, root, owner, 'JSDW'] satisfies Seed,
    ];
    return seeds.map(
      ([id, deptId, coperationId, coperationAuthEnum]): Firm => ({
        id: id + index * 1000,
        projectId,
        deptId,
        coperationId,
        coperationName: known.find((one) => one.id === coperationId)?.name ?? '',
        code: firmCodes[coperationId],
        coperationAuthEnum,
        coperationRoles: everybody
          .filter((one) => one.tenantId === tenantId)
          .filter((one) => one.deptId === deptId || alsoWork[deptId]?.includes(one.userId))
          .map(({ userId, name, phone, title, loginName }) => ({
            id: userId,
            userId,
            name,
            phone,
            title,
            loginName,
            authPeriod: -1,
            active: true,
          })),
      }),
    );
  });
}

const partsOf = (all: Firm[], userId: string) =>
  all.flatMap(({ projectId, coperationAuthEnum: unit, coperationRoles }) =>
    coperationRoles
      .filter((one) => String(one.userId) === userId)
      .map(({ title, active }) => ({ projectId, unit, title, active })),
  );

/** Whether a user may currently work on a project. Undefined if the user has no part in it. */
export function isActiveIn(all: Firm[], userId: string, projectId: string): boolean | undefined {
  const own = partsOf(all, userId).filter((one) => one.projectId === projectId);
  return own.length ? own.some(({ active }) => active) : undefined;
}

/** The user's role on a project, or else on another one. Project managers of the owner have the role "manager". */
export function roleIn(all: Firm[], userId: string, projectId: string): Role {
  const own = partsOf(all, userId).filter(({ active }) => active);
  const { unit = '', title } = own.find((one) => one.projectId === projectId) ?? own[0] ?? {};
  if (unit === 'JLDW') return 'reviewer';
  if (!['NBDW', 'JSDW'].includes(unit)) return 'responsible';
  return title === '项目经理' ? 'manager' : 'inspector';
}
