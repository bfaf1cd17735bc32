import { type Project, projects } from '../projects';
import type { DocumentFile } from './documentFile';
import { seedFiles } from './seeds';

/** A version of a project's documents, drawings or models. Its files form a tree. */
export interface Container {
  id: string;
  /** Path of the store: "/doc", "/construct-model/drawing" or "/construct-model/model". */
  base: string;
  /** Undefined for documents of the whole enterprise. */
  projectId?: string;
  tenantId: string;
  versionName: string;
  updateTime: number;
  /** A released version is read-only. */
  released: boolean;
  group?: string;
  rootId: string;
  files: Map<string, DocumentFile>;
}

const day = 86_400_000;

export const documentBases = ['/doc', '/construct-model/drawing', '/construct-model/model'] as const;

type Version = [id: string, versionName: string, released: boolean, daysOld: number, group?: string];

/**
 * The versions of the demo project, the newest first. All stores use different ids, since files are requested by them.
 */
const demoVersions: Record<string, Version[]> = {
  '/doc': [['701', '项目文档', false, 10]],
  '/construct-model/drawing': [
    ['602', 'V2.0', false, 8, 'A'],
    ['601', 'V1.0', true, 40, 'A'],
  ],
  '/construct-model/model': [
    ['501', '施工图第二版', true, 9, 'A'],
    ['500', '施工图第一版', true, 60, 'A'],
  ],
};

const rootIds: Record<string, string> = { '501': 'R', '500': 'R0' };

function make(startedAt: number, base: string, tenantId: string, projectId: string | undefined, version: Version) {
  const [id, versionName, released, daysOld, group] = version;
  const rootId = rootIds[id] ?? `${id}0`;
  const updateTime = startedAt - daysOld * day;
  const files = new Map(seedFiles(id, rootId, updateTime).map((file) => [file.fileId, file]));
  return { id, base, tenantId, projectId, versionName, released, group, rootId, files, updateTime };
}

/** The stores of a new project, each with an empty version. */
export const emptyContainers = ({ id, tenantId, createTime }: Project): Container[] =>
  documentBases.map((base, index) => make(createTime, base, tenantId, id, [`${id}${index + 1}`, 'V1.0', false, 0]));

/** All containers, the newest version of each store first. */
export const containers = (startedAt: number): Container[] => [
  ...projects(startedAt).flatMap((project) =>
    project.id === '2001'
      ? documentBases.flatMap((base) =>
          (demoVersions[base] ?? []).map((version) => make(startedAt, base, project.tenantId, project.id, version)),
        )
      : emptyContainers(project),
  ),
  make(startedAt, '/doc', '101', undefined, ['801', '公司制度', false, 90]),
];
