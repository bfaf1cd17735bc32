import { projects } from '../projects';

/** Equipment or material that was delivered and checked on the site. */
export interface Acceptance {
  id: number;
  projectId: string;
  code: string;
  facilityName: string;
  facilityCode: string;
  batchCode: string;
  acceptanceCompanyId: string;
  acceptanceCompanyName: string;
  committed: boolean;
  qualified: boolean;
  approachDate: number;
  updateTime: number;
  files: { objectId: string; name: string; extension: string }[];
  /** The model element in which it was installed. */
  kdocFileId?: string;
  elementId?: string;
}

const day = 24 * 3_600_000;
const goods = ['配电箱', '预拌混凝土C35', '钢筋HRB400', '防水卷材'];
/** The slab of the ground floor and two of its columns. */
const builtIn: Record<number, string> = { 1: 'E23', 2: 'E11', 3: 'E14' };

export const acceptances = (startedAt: number): Acceptance[] =>
  projects(startedAt).flatMap(({ id: projectId }, project) =>
    // Enough for a second page in the first project.
    Array.from({ length: project ? goods.length : 22 }, (_, index) => ({
      id: 8501 + project * 100 + index,
      projectId,
      code: `CS_${String(index + 1).padStart(3, '0')}`,
      facilityName: goods[index % goods.length] ?? '',
      facilityCode: `C${index + 1}`,
      batchCode: `B${index + 1}`,
      acceptanceCompanyId: '21',
      acceptanceCompanyName: '建工一公司',
      committed: index > 0,
      qualified: index !== 2,
      approachDate: startedAt - (index + 1) * day,
      updateTime: startedAt - index * day,
      files: [],
      ...(project === 0 && builtIn[index] && { kdocFileId: 'F1', elementId: builtIn[index] }),
    })),
  );
