import { tenantOf } from './tenants';

const day = 86_400_000;

export interface Project {
  id: string;
  tenantId: string;
  code: string;
  name: string;
  projectName: string;
  projectTypeCode: string;
  projectTypeName: string;
  regionCode: string;
  regionName: string;
  projectStatusCode: string;
  projectStatusName: string;
  address: string;
  scale: string;
  responder: string;
  createTime: number;
  plannedStart: number;
  plannedEnd: number;
  actualStart: number;
  /** The organisation to which the project belongs. */
  parentDeptId: string;
  deptName: string;
  attachmentInfo?: { objectId: string; url?: string };
  /** True if no one works on the project any more, or yet. Then only the enterprise's dashboards show it. */
  isClosed?: boolean;
}

type Seed = [id: string, tenantId: string, code: string, name: string, projectName: string, type: string];

const seeds: Seed[] = [
  ['2001', '101', 'P1', '滨江花园一期', '滨江花园', '住宅'],
  ['2002', '101', 'P2', '滨江花园二期', '滨江花园', '住宅'],
  ['2101', '102', 'P1', '湖畔学校', '湖畔学校', '学校'],
  ['2102', '102', 'P2', '北区医院', '北区医院', '医院'],
  ['2201', '103', 'P1', '云杉里', '云杉里', '住宅'],
  ['2301', '104', 'P1', '云栖湖一期', '云栖湖', '住宅'],
  ['2302', '104', 'P2', '云栖湖二期', '云栖湖', '住宅'],
  ['2303', '104', 'P3', '澄江府一期', '澄江府', '住宅'],
  ['2304', '104', 'P4', '松涛里一期', '松涛里', '住宅'],
];
const typeCodes: Record<string, string> = { 住宅: 'ZZ', 学校: 'XX', 医院: 'YY' };
const closed = ['2302', '2303', '2304'];

/** False for projects that users have created. They contain none of the demo's records. */
export const isOfDemo = (projectId: string) => seeds.some(([id]) => id === projectId);

export const projects = (startedAt: number): Project[] =>
  seeds.map(([id, tenantId, code, name, projectName, type], index) => ({
    id,
    tenantId,
    code,
    name,
    projectName,
    projectTypeCode: typeCodes[type] ?? '',
    projectTypeName: type,
    regionCode: '310000',
    regionName: '上海',
    projectStatusCode: 'CONSTRUCTION',
    projectStatusName: '施工阶段',
    address: `滨江路${18 + index}号`,
    scale: '86000㎡',
    responder: '张工',
    // The first project is the newest one, so it comes first in every list.
    createTime: startedAt - (200 + index) * day,
    plannedStart: startedAt - 180 * day,
    plannedEnd: startedAt + 400 * day,
    actualStart: startedAt - 175 * day,
    parentDeptId: tenantOf(tenantId).rootOrgId,
    deptName: tenantOf(tenantId).name,
    isClosed: closed.includes(id),
  }));
