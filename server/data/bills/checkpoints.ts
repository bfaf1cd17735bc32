/** A group in the checkpoint catalogue, or an item with the defaults for its bills. */
export interface Checkpoint {
  id: number;
  parentId: number | null;
  name: string;
  code: string;
  /** Only groups have this member. The client treats every entry with it as a group. */
  hasContent?: true;
  requirement?: string;
  flawLevel?: string;
  /** Phrases are separated by ";". */
  description?: string;
  rectificationDescription?: string;
  /** Default deadline in days. */
  lastRectificationDate?: number;
}

type Item = [name: string, description: string, rectification: string, flawLevel?: string, days?: number];

const groups: [name: string, items: Item[]][] = [
  [
    '主体结构',
    [
      ['钢筋保护层', '梁底露筋', '凿除后修补'],
      ['钢筋绑扎', '箍筋间距偏大;搭接长度不足', '按图纸补绑箍筋;按规范加长搭接', 'LARGER', 2],
      ['模板支撑', '立杆间距超出方案', '按方案加设立杆', 'MAJOR', 1],
      ['混凝土浇筑', '柱根部蜂窝麻面', '凿至密实后用高一级细石混凝土修补', 'LARGER', 5],
      ['砌体工程', '灰缝不饱满', '返工重砌', 'GENERAL', 5],
    ],
  ],
  [
    '防水工程',
    [
      ['地下室防水', '卷材搭接宽度不足', '补贴附加层', 'LARGER', 3],
      ['屋面防水', '雨后屋面积水', '重做找坡层', 'GENERAL', 7],
      ['卫生间防水', '管根处渗水', '管根重新封堵后做闭水试验', 'LARGER', 3],
    ],
  ],
  [
    '装饰装修',
    [
      ['墙面抹灰', '墙面空鼓', '切除空鼓处后重新抹灰', 'GENERAL', 5],
      ['地面铺贴', '地砖空鼓;缝宽不一', '更换空鼓地砖;重新勾缝', 'GENERAL', 5],
      ['门窗安装', '窗框与墙体缝隙未打胶', '清理后补打密封胶', 'GENERAL', 3],
    ],
  ],
  [
    '机电安装',
    [
      ['线管预埋', '线管弯曲半径过小', '更换线管', 'GENERAL', 2],
      ['给排水管道', '支架间距过大', '加设支架', 'GENERAL', 3],
      ['配电箱安装', '箱体接地缺失', '补做接地并测试', 'MAJOR', 1],
    ],
  ],
];

/** The checkpoints of every site, as a flat list in which groups come before their items. */
export const checkpoints: Checkpoint[] = groups.flatMap(([name, items], index) => {
  const id = (index + 1) * 100;
  const code = `0${index + 1}`;
  return [
    { id, parentId: null, name, code, hasContent: true },
    ...items.map(
      ([item, description, rectificationDescription, flawLevel = 'GENERAL', days = 3], place): Checkpoint => ({
        id: id + place + 1,
        parentId: id,
        name: item,
        code: `${code}0${place + 1}`,
        requirement: '按图集和验收规范逐处检查，留存照片',
        flawLevel,
        description,
        rectificationDescription,
        lastRectificationDate: days,
      }),
    ),
  ];
});

/** Concealed work has to be accepted before it is covered. */
export const concealedWork: Checkpoint[] = [
  { id: 900, parentId: null, name: '隐蔽工程', code: '09', hasContent: true },
  ...['基槽验收', '钢筋隐蔽', '预埋管线', '防水基层'].map((name, index) => ({
    id: 901 + index,
    parentId: 900,
    name,
    code: `090${index + 1}`,
    requirement: '覆盖前由监理到场验收',
  })),
];
