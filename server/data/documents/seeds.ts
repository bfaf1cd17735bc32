/*
 * Expands short rows into the complete initial files of a container. `seedFiles` looks up the rows
 * by container id, fills in parent, creator and time, and lets the optional third entry of a row
 * override defaults. `sampleOf` supplies kind and size for files, while folders get neither.
 * Containers without rows, such as those of new projects, start empty.
 */
import type { DocumentFile } from './documentFile';
import { type SampleKind, sampleOf } from './samples';

const minute = 60_000;

type Seed = [fileId: string, name: string, more?: Partial<DocumentFile>];

const folder = { folder: true };

const papers = ['施工组织设计', '专项施工方案', '技术交底记录', '材料进场清单', '样板验收报告'];
const endings: SampleKind[] = ['pdf', 'docx', 'xlsx', 'txt', 'png'];

/** A series of numbered documents of different types. */
const series = (first: number, count: number, parentId: string, more: Partial<DocumentFile> = {}): Seed[] =>
  Array.from({ length: count }, (_, index) => {
    // Both lists have five entries, so a title keeps its ending: numbers 01 and 06 are both 施工组织设计
    // as pdf.
    const name = `${papers[index % papers.length]}${String(index + 1).padStart(2, '0')}.${endings[index % endings.length]}`;
    return [String(first + index), name, { parentId, ...more }];
  });

const readings = (count: number): Seed[] =>
  Array.from({ length: count }, (_, index) => [
    String(720_001 + index),
    `测点读数${String(index + 1).padStart(4, '0')}.txt`,
    { parentId: '7014' },
  ]);

const specialties = { 结构: 'JG', 建筑: 'JZ', 机电: 'JD' };

/** The model of one specialty of a building. */
const model = (
  parentId: string,
  buildingId: number,
  specialtyName: keyof typeof specialties,
  versionIndex = 1,
): Partial<DocumentFile> => ({
  parentId,
  versionIndex,
  details: {
    specialtyCode: specialties[specialtyName],
    specialtyName,
    buildingId,
    buildingName: `${buildingId - 10}号楼`,
  },
});

/**
 * A row without parentId lies in the root folder. Ids must be unique within a container, which
 * keeps its files in a map by id.
 */
const seeds: Record<string, Seed[]> = {
  // The project's documents.
  '701': [
    ['7011', '设计文件', folder],
    ['7012', '会议纪要', folder],
    ['7013', '归档资料', { folder: true, locked: true }],
    ['7014', '监测数据', folder],
    ['7021', '施工组织设计.pdf'],
    ['7022', '进度计划.xlsx'],
    ['7023', '现场说明.txt'],
    ['7024', '技术交底.docx'],
    ['7025', '样板展示.pptx'],
    ['7026', '现场照片.png'],
    ['7027', '竣工资料.zip'],
    ['7029', '旧版合同.doc'],
    ['7028', '移交清单.pdf', { parentId: '7013' }],
    ...series(7101, 40, '7011'),
    ...series(7201, 12, '7012', { deletedAt: 1 }),
    ...readings(5000),
  ],
  '801': [
    ['8011', '质量管理制度.pdf'],
    ['8012', '安全生产手册.docx'],
    ['8013', '表格模板', folder],
    ['8014', '检查记录表.xlsx', { parentId: '8013' }],
  ],
  '602': [
    ['6025', '结构', folder],
    ['6021', '一层平面图.dwg', { versionIndex: 2 }],
    ['6022', '二层平面图.dwg'],
    ['6023', '图纸目录.pdf'],
    ['6024', '基础平面图.dwg', { parentId: '6025' }],
  ],
  '601': [['6011', '一层平面图.dwg']],
  '501': [
    ['F0', '结构', folder],
    ['F1', '1号楼.rvt', model('F0', 11, '结构', 2)],
    ['F3', '2号楼.rvt', model('F0', 12, '结构')],
    ['F10', '建筑', folder],
    ['F5', '1号楼建筑.rvt', model('F10', 11, '建筑')],
    ['F6', '2号楼建筑.rvt', model('F10', 12, '建筑')],
    ['F20', '机电', folder],
    ['F7', '1号楼机电.rvt', model('F20', 11, '机电')],
    ['F8', '2号楼机电.rvt', model('F20', 12, '机电')],
  ],
  '500': [['F9', '1号楼.rvt', model('R0', 11, '结构')]],
};

/** The initial files of a container. */
export const seedFiles = (containerId: string, rootId: string, time: number): DocumentFile[] =>
  (seeds[containerId] ?? []).map(([fileId, name, more], index) => {
    // Each row is a minute later than the one before. The 5065 rows of 701 span about three and a
    // half days, less than the container's age of ten days, so their times stay in the past.
    const createTime = time + index * minute;
    const file = { fileId, name, parentId: rootId, folder: false, creatorId: '3001', creatorName: '张工', createTime };
    if (more?.folder) return { ...file, ...more };
    const { kind, content } = sampleOf(name);
    // The 1 in the seeds just marks a file as deleted; the creation time takes its place.
    const deletedAt = more?.deletedAt && createTime;
    // `more` is spread last so that its values win, such as versionIndex 2 for 6021.
    const made = { ...file, versionIndex: 1, length: content.length, sample: kind, ...more };
    if (deletedAt) return { ...made, deletedAt };
    if (!/\.(rvt|dwg)$/.test(name)) return made;
    const imgInfo = { fileId, versionId: containerId, versionIndex: made.versionIndex };
    // Models keep their specialty and building next to imgInfo. Drawings have no details so far,
    // and spreading undefined adds nothing.
    return { ...made, demo: fileId, details: { ...made.details, imgInfo } };
  });
