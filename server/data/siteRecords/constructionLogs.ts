/*
 * Creates daily logs for each project, going back one day at a time: 25 for the first project and
 * two for each other. The id of a log also determines how many entries it has and which texts they
 * use, so the data is the same on every run.
 */
import { projects } from '../projects';

export interface LogEntry {
  id: number;
  creatorName: string;
  createTime: number;
  specialityCode: string;
  specialityName: string;
  description: string;
  files: { objectId: string }[];
}

/** The log of one day on the site. */
export interface ConstructionLog {
  id: number;
  projectId: string;
  recordDate: number;
  highestTemperature: string;
  lowestTemperature: string;
  weather: string;
  segmentInfo: { id?: number | string; name?: string } | null;
  /** The state from an approval outside this server. An approval that was started here takes precedence. */
  state: 'UNAPPROVED' | 'PROCESSING' | 'PASSED' | 'REJECTED';
  /** Increased with every change, so that users cannot overwrite changes they have not seen. */
  version: number;
  createTime: number;
  creatorId: number;
  creatorName: string;
  exitProblem: string;
  handleDescription: string;
  otherDescription: string;
  entries: LogEntry[];
}

const day = 86_400_000;
const states = ['UNAPPROVED', 'PROCESSING', 'PASSED', 'REJECTED'] as const;
const noted = ['三层梁钢筋绑扎', '二层顶板混凝土浇筑', '外脚手架搭设至五层', '地下室防水卷材铺贴'];

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/**
 * Log 100 has one entry, 101 has two and 102 has none, so the empty case occurs too. Entry ids are
 * ten times the log's id plus the index, such as 1010 and 1011. The second entry is an hour older
 * and has no file.
 */
const entriesOf = (log: number, time: number): LogEntry[] =>
  Array.from({ length: log % 3 }, (_, index) => ({
    id: log * 10 + index,
    creatorName: index ? '李工' : '张工',
    createTime: time - index * 3_600_000,
    specialityCode: index ? 'JG' : 'TJ',
    specialityName: index ? '结构' : '土建',
    description: noted[(log + index) % noted.length] ?? '',
    files: index ? [] : [{ objectId: 'ob-1' }],
  }));

export const constructionLogs = (startedAt: number): ConstructionLog[] =>
  projects(startedAt).flatMap(({ id: projectId }, project) =>
    Array.from({ length: project ? 2 : 25 }, (_, index) => {
      // The first project has ids 100 to 124 and the second 200 and 201, so a project has room for
      // 100 logs.
      const id = (project + 1) * 100 + index;
      const createTime = startedAt - index * day;
      return {
        id,
        projectId,
        recordDate: midnight(createTime),
        highestTemperature: String(12 + (index % 5)),
        lowestTemperature: '3',
        weather: index % 3 ? '晴' : '小雨',
        segmentInfo: null,
        state: states[index % 4] ?? 'UNAPPROVED',
        version: 1,
        createTime,
        creatorId: 3001,
        creatorName: '张工',
        exitProblem: '',
        handleDescription: '',
        otherDescription: '',
        entries: entriesOf(id, createTime),
      };
    }),
  );
