import { type Stage, type StageSegment, stageBuildings, stages } from './stages';

const day = 86_400_000;

export interface NodeFile {
  objectId: string;
  [field: string]: unknown;
}

interface Place {
  projectId: number;
  projectName: string;
  projectStageName: string;
  segmentId: number;
  segmentName: string;
}

interface Dates {
  plannedEndDate: number;
  actualEndDate?: number;
}

/** A task that a department of the owner has to finish. */
export interface InternalNode extends Place, Dates {
  id: number;
  name: string;
  responsibleDeptId: number;
  responsibleUserName: string;
  /** The responsible role in the project's team. */
  roleId: number;
  files: NodeFile[];
  attachmentDescription?: string;
  uncompletedFeedback?: { reason?: string; reasonDescription?: string; predictFinishDate?: string };
  star: boolean;
  starLevel?: number;
  updateTime: number;
}

/** A task that a contractor has to finish on a building. */
export interface BuildingNode extends Place, Dates {
  id: number;
  pid: number | null;
  pname?: string;
  name: string;
  buildingId: number;
  buildingName: string;
  responsibleUserName: string;
  description?: string;
  objectId?: string;
  updateTime: number;
}

/** The current state of a node. It is in time until the end of the planned day. */
export function nodeState({ plannedEndDate, actualEndDate }: Dates): string {
  const isLate = (actualEndDate ?? Date.now()) >= plannedEndDate + day;
  if (actualEndDate) return isLate ? 'DELAY_FINISHED' : 'FINISHED';
  return isLate ? 'UNFINISHED' : 'IN_PROGRESS';
}

const placeOf = (stage: Stage, segment: StageSegment): Place => ({
  projectId: stage.id,
  projectName: stage.projectName,
  projectStageName: stage.name,
  segmentId: segment.id,
  segmentName: segment.name,
});

/** Local midnight, the given number of days after the server's start. */
const dayFrom = (startedAt: number, days: number) => {
  const date = new Date(startedAt);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime();
};

/** Time of the last change for all unfinished nodes: when they were planned. */
const planned = (startedAt: number) => dayFrom(startedAt, -90);

/** Name, department, role and due date in days from today. `late` is the delay of those that are finished. */
const internalSeeds: [name: string, dept: number, role: number, due: number, late?: number][] = [
  ['取得施工许可证', 501, 71, -2],
  ['完成总包招标', 501, 72, -20, -1],
  ['完成桩基检测', 501, 71, -16, 3],
  ['样板间验收', 501, 72, -1],
  ['地下室移交', 501, 71, 1],
  ['外立面样板确认', 501, 72, 2],
  ['机电样板确认', 501, 71, 3],
  ['防水专项检查', 501, 72, 4],
  ['幕墙深化图确认', 501, 71, 5],
  ['电梯安装移交', 501, 72, 6],
  ['园林招标完成', 501, 71, -8],
  ['燃气方案确认', 501, 72, -5],
  ['临时用电移交', 501, 71, -3],
  ['示范区围挡完成', 501, 72, 0],
  ['样板房开放', 502, 73, -4],
  ['开盘准备', 502, 73, 3],
  ['预售许可证', 502, 73, -12, 0],
  ['景观施工图确认', 501, 71, 40],
];

export const internalNodes = (startedAt: number): InternalNode[] =>
  stages
    .filter(({ segments }) => segments.some(({ buildings }) => buildings.length))
    .flatMap((stage) => stage.segments.map((segment) => ({ stage, segment })))
    .flatMap(({ stage, segment }, place) =>
      internalSeeds.map(([name, responsibleDeptId, roleId, due, late], index): InternalNode => {
        // In projects that are no longer under construction, everything was finished long ago.
        const isPast = stage.stateCode !== 'Tellan_Project_State_Building';
        const plannedEndDate = dayFrom(startedAt, isPast ? due - 200 : due);
        const finishedAfter = isPast ? (late ?? 0) : late;
        const actualEndDate = finishedAfter === undefined ? undefined : plannedEndDate + finishedAfter * day;
        return {
          ...placeOf(stage, segment),
          id: 5001 + place * internalSeeds.length + index,
          name,
          responsibleDeptId,
          responsibleUserName: responsibleDeptId === 501 ? '周敏' : '方晴',
          roleId,
          plannedEndDate,
          actualEndDate,
          files: [],
          star: index % 5 === 0,
          starLevel: index % 2 ? 1 : -1,
          updateTime: actualEndDate ?? planned(startedAt),
        };
      }),
    );

/** The parts of a building with their tasks, one week apart. */
const buildingSeeds: [string, string[]][] = [
  ['地基与基础工程', ['桩基开工', '桩基完成', '底板完成', '正负零完成']],
  ['主体工程', ['五层结构完成', '十层结构完成', '主体封顶', '砌体完成']],
  ['装饰工程', ['外立面完成', '室内精装完成', '竣工验收']],
];
const WEEK = 7;

export const buildingNodes = (startedAt: number): BuildingNode[] =>
  stageBuildings.flatMap(({ stage, segment, building }, index) => {
    const first = 6001 + index * 20;
    const isPast = stage.stateCode !== 'Tellan_Project_State_Building';
    // Work is most advanced on the first buildings.
    const start = isPast ? -300 : -44 + (index % 6) * 3;
    const common = {
      ...placeOf(stage, segment),
      buildingId: building.id,
      buildingName: building.name,
      responsibleUserName: segment.contractorCode === 'JG1' ? '周敏' : '赵明',
    };
    let step = 0;
    return buildingSeeds.flatMap(([pname, names], part): BuildingNode[] => {
      const pid = first + part * 5;
      const children = names.map((name, place): BuildingNode => {
        const due = name === '竣工验收' && !isPast ? 120 - (index % 6) : start + WEEK * step;
        step += 1;
        const plannedEndDate = dayFrom(startedAt, due);
        // Nothing from the last two weeks is finished yet.
        const isDone = isPast || due < -14;
        const actualEndDate = isDone ? plannedEndDate + (place % 3 ? 0 : 2 * day) : undefined;
        return {
          ...common,
          id: pid + place + 1,
          pid,
          pname,
          name,
          plannedEndDate,
          actualEndDate,
          updateTime: actualEndDate ?? planned(startedAt),
        };
      });
      const plannedEndDate = Math.max(...children.map((child) => child.plannedEndDate));
      return [
        { ...common, id: pid, pid: null, name: pname, plannedEndDate, updateTime: planned(startedAt) },
        ...children,
      ];
    });
  });
