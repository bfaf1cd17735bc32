const minute = 60_000;

export interface MarkupComment {
  id: string;
  creatorId: string;
  creatorName: string;
  createTime: number;
  content: string;
  /** Ids of the members that the comment mentions. */
  receiverIds: string[];
}

/** A markup on a file or on a building's integrated model. */
export interface Markup {
  markupId: string;
  containerId: string;
  /** Id of the file, or of the building for an integrated model. */
  sourceId: string;
  isIntegration: boolean;
  creatorId: string;
  creatorName: string;
  createTime: number;
  description: string;
  /** JSON that the viewer needs to show the markup. */
  xdata: string;
  closed: boolean;
  /** Sorted with the newest first. */
  comments: MarkupComment[];
}

const people: Record<string, string> = { 3001: '张工', 31: '张检', 41: '李工', 51: '王监' };

type Seed = [
  markupId: string,
  containerId: string,
  sourceId: string,
  creatorId: string,
  description: string,
  more?: Partial<Markup>,
];

/** The position and the text of a markup, in the format of the viewer. */
const marked = (text: string, place: object) => ({ xdata: JSON.stringify({ text, ...place }) });

const seeds: Seed[] = [
  [
    '8001',
    '602',
    '6021',
    '31',
    '标高与结构图不符',
    marked('标高？', { drawingPositionX: 1620, drawingPositionY: 1020 }),
  ],
  [
    '8002',
    '602',
    '6021',
    '3001',
    '楼梯间门洞尺寸需复核',
    marked('门洞尺寸？', { drawingPositionX: 1320, drawingPositionY: 720 }),
  ],
  ['8003', '602', '6021', '51', '轴线编号缺失', { closed: true }],
  ['8004', '701', '7021', '31', '施工顺序与进度计划不一致'],
  [
    '8011',
    '501',
    '11',
    '31',
    '风管与梁碰撞',
    { isIntegration: true, ...marked('碰撞', { positionCoordinate: { x: 9, y: -0.1, z: 10 } }) },
  ],
];

const opinions = ['请设计院核对', '已现场复测', '按最新图纸执行', '本周内回复'];

export const markups = (startedAt: number): Markup[] => {
  const comment = (id: number, creatorId: string, content: string, age: number, receiverIds: string[] = []) => ({
    id: String(id),
    creatorId,
    creatorName: people[creatorId] ?? '',
    createTime: startedAt - age * minute,
    content,
    receiverIds,
  });
  const comments: Record<string, MarkupComment[]> = {
    8001: [comment(8101, '41', '@张工 已核对', 30, ['3001'])],
    // Enough for three pages.
    8002: Array.from({ length: 32 }, (_, index) =>
      comment(
        8232 - index,
        index % 2 ? '41' : '51',
        `${opinions[index % opinions.length]}（${32 - index}）`,
        index + 1,
      ),
    ),
  };
  return seeds.map(([markupId, containerId, sourceId, creatorId, description, more], index) => ({
    markupId,
    containerId,
    sourceId,
    isIntegration: false,
    creatorId,
    creatorName: people[creatorId] ?? '',
    createTime: startedAt - (index + 1) * 90 * minute,
    description,
    xdata: '{}',
    closed: false,
    comments: comments[markupId] ?? [],
    ...more,
  }));
};
