import { segments } from './buildings';
import { projects } from './projects';

interface Item {
  id: number;
  name: string;
}

interface FormType {
  id: number;
  name: string;
  icon?: string;
  /** The procedures have to be checked in this order. */
  procedures: { id: number; name: string; orderNum: number; procedureItems: Item[] }[];
}

export interface CheckRecord {
  id: number;
  procedureId: number;
  checkDate: number;
  description: string;
  checkUsers: { userId: number | string; userName: string; phone?: string }[];
  checkedProcedureItems: { itemId: number; itemName: string }[];
  files: { objectId: string; name?: string; extension?: string }[];
}

/** A place where work may continue only after each procedure was checked. */
export interface InspectionForm {
  id: number;
  projectId: string;
  typeId: number;
  segmentId: number;
  segmentName: string;
  building: string;
  position: string;
  creatorId: number;
  updateTime: number;
  records: CheckRecord[];
}

const day = 86_400_000;

const type = (id: number, name: string, procedures: [name: string, items: string[]][]): FormType => ({
  id,
  name,
  procedures: procedures.map(([procedure, items], index) => ({
    id: id * 10 + index + 1,
    name: procedure,
    orderNum: index + 1,
    procedureItems: items.map((item, place) => ({ id: (id * 10 + index + 1) * 10 + place + 1, name: item })),
  })),
});

export const formTypes: FormType[] = [
  type(71, '地下室防水层（涂料）见证点检查表', [
    ['基层处理', ['基层平整', '基层干燥', '阴阳角抹圆', '杂物清理']],
    ['涂料施工', ['涂刷均匀', '厚度符合设计']],
    ['保护层', ['保护层完整']],
  ]),
  type(72, '大体积混凝土停止点检查表', [
    ['浇筑准备', ['钢筋隐蔽验收完成', '测温点布置']],
    ['养护', ['覆盖保湿', '内外温差不超过25℃']],
  ]),
];

export function inspectionForms(startedAt: number): InspectionForm[] {
  const sections = segments(startedAt);
  const [project] = projects(startedAt);
  return sections
    .filter((one) => one.projectId === project?.id)
    .slice(0, 2)
    .map((section, index) => ({
      id: 7201 + index,
      projectId: section.projectId,
      typeId: 71,
      segmentId: section.id,
      segmentName: section.name,
      building: `${index + 1}号楼`,
      position: '地下一层',
      creatorId: 31,
      updateTime: startedAt - day,
      records:
        index > 0
          ? []
          : [
              {
                id: 7301,
                procedureId: 711,
                checkDate: startedAt - day,
                description: '平整',
                checkUsers: [{ userId: 31, userName: '张检', phone: '13800000031' }],
                checkedProcedureItems: [{ itemId: 7111, itemName: '基层平整' }],
                files: [{ objectId: 'ob-1', name: '基层.png', extension: 'png' }],
              },
            ],
    }));
}
