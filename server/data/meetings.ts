/**
 * Turns fixed seeds into remote inspection tasks of project 2001, with all times relative to the
 * moment passed in.
 */
const hour = 3600_000;

interface AcquisitionTask {
  id: number;
  projectId: string;
  roomId: string;
  name: string;
  taskStatus: 'notStarted' | 'inProgress' | 'finished';
  acquisitionPurposeName: string;
  description: string;
  beginCheckTime: number;
  endCheckTime: number;
  creatorName: string;
  creatorId: number;
  updateTime: number;
  files: object[];
}

/**
 * `hours` works in both directions: with 24, the two-hour check begins 24 hours after `now` and
 * the last update lies 24 hours before it. With 0, the check begins at once.
 */
type Seed = [id: number, roomId: string, name: string, description: string, hours: number, creator: [number, string]];

const seeds: Seed[] = [
  [901, 'r1', '地下室渗漏复核', '请带手电', 0, [3001, '张工']],
  [902, 'r2', '三层梁柱节点复查', '先看东侧，再看西侧', 24, [31, '张检']],
  [903, 'r3', '塔吊基础验收', '', 48, [3001, '张工']],
];

/** Tasks for remote inspections of a project. */
export const acquisitionTasks = (now: number): AcquisitionTask[] =>
  seeds.map(([id, roomId, name, description, hours, [creatorId, creatorName]]) => ({
    id,
    projectId: '2001',
    roomId,
    name,
    taskStatus: 'notStarted',
    acquisitionPurposeName: '远程巡检',
    description,
    beginCheckTime: now + hours * hour,
    endCheckTime: now + (hours + 2) * hour,
    creatorName,
    creatorId,
    updateTime: now - hours * hour,
    files: [],
  }));
