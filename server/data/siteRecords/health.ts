/*
 * Creates the health records of the first project: temperature checks, visitors, vehicles,
 * disinfections and supplies. All but the supplies go through series, which sets the id, project
 * and time, while a callback adds the fields of its kind. Supplies come from a fixed list, since
 * their amounts have to add up.
 */
import { projects } from '../projects';
import { workers } from './workers';

interface OfProject {
  id: number;
  projectId: string;
  updateTime: number;
}

export interface TemperatureCheck extends OfProject {
  userId: string;
  userName: string;
  idCardNum: string;
  sex: string;
  placeCode: string;
  placeName: string;
  temperature: string;
  alert: boolean;
  symptomDescription: string;
  recordTime: number;
}

export interface Visitor extends OfProject {
  visitorName: string;
  idCardNum: string;
  phone: string;
  departurePlace: string;
  temperature: string;
  alert: boolean;
  visitDate: number;
}

export interface Vehicle extends OfProject {
  plateNumber: string;
  driverName: string;
  phone: string;
  visitDate: number;
}

export interface Disinfection extends OfProject {
  areaCode: string;
  areaName: string;
  location: string;
  disinfectTime: number;
  disinfectType: string;
  description: string;
  operatorId: number | string;
  operatorName: string;
  files: { objectId: string }[];
}

/** Supplies that were received, or handed out if the number is negative. */
export interface SupplyOperation extends OfProject {
  code: string;
  name: string;
  unit: string;
  operateCount: number;
  operateTime: number;
  operateDeptId: number | string;
  operateDeptName: string;
}

/**
 * The limit itself counts as fever: 37.3 does, 37.2 does not. Text that is not a number becomes
 * NaN and gives false.
 */
export const isFever = (temperature: string) => Number(temperature) >= 37.3;

const day = 24 * 3_600_000;
/**
 * Starts again at the beginning when the list is used up. The list must not be empty, because the
 * cast would hide the undefined result.
 */
const pick = <T>(list: readonly T[], index: number) => list[index % list.length] as T;

const first = (startedAt: number) => projects(startedAt)[0]?.id ?? '';

/** Creates records for the first project, a given number for each day. */
const series = <T>(startedAt: number, count: number, perDay: number, make: (index: number, time: number) => T) =>
  Array.from({ length: count }, (_, index) => {
    // With two records a day, index 3 lies one day and three minutes back. The minutes keep
    // records of the same day apart and in order, newest first.
    const time = startedAt - Math.floor(index / perDay) * day - index * 60_000;
    // Ids fall as the records get older, so sorting by id or by time gives the same order. Fields
    // from `make` come last and would replace the common ones.
    return { id: 1000 - index, projectId: first(startedAt), updateTime: time, ...make(index, time) };
  });

const places = [
  ['E', '东门'],
  ['W', '西门'],
] as const;

export const temperatureChecks = (startedAt: number): TemperatureCheck[] =>
  series(startedAt, 12, 2, (index, recordTime) => {
    const { userId, userName, idCardNum, sex } = pick(workers, index);
    const [placeCode, placeName] = pick(places, index);
    // Only the fourth check is a fever, and it alone has a symptom. The others run from 36.4 to
    // 36.7.
    const temperature = index === 3 ? '38.2' : `36.${4 + (index % 4)}`;
    return {
      userId,
      userName,
      idCardNum,
      sex,
      placeCode,
      placeName,
      temperature,
      alert: isFever(temperature),
      symptomDescription: index === 3 ? '咳嗽' : '',
      recordTime,
    };
  });

/**
 * Here `alert` is set by index, not by isFever, so it has to be changed together with the
 * temperature: 37.8 at index 5 is above the limit.
 */
export const visitors = (startedAt: number): Visitor[] =>
  series(startedAt, 23, 3, (index, visitDate) => ({
    visitorName: pick(['吴天', '冯雪', '蒋涛', '沈洁'], index),
    idCardNum: '000000197001010015',
    phone: String(13_800_008_000 + index),
    departurePlace: pick(['苏州', '杭州', '南京'], index),
    temperature: index === 5 ? '37.8' : '36.4',
    alert: index === 5,
    visitDate,
  }));

export const vehicles = (startedAt: number): Vehicle[] =>
  series(startedAt, 22, 4, (index, visitDate) => ({
    plateNumber: `沪A${12_345 + index}`,
    driverName: pick(['郑师傅', '王师傅', '许师傅'], index),
    phone: String(13_800_009_999 - index),
    visitDate,
  }));

export const disinfections = (startedAt: number): Disinfection[] =>
  series(startedAt, 24, 1, (index, disinfectTime) => {
    const [areaCode, areaName] = pick(
      [
        ['A1', '生活区'],
        ['A2', '办公区'],
        ['A3', '食堂'],
      ] as const,
      index,
    );
    // The locations are in the same order as the areas and equal in number, so each location stays
    // with its area. The two types alternate independently of them.
    return {
      areaCode,
      areaName,
      location: pick(['2号宿舍楼', '会议室', '备餐间'], index),
      disinfectTime,
      disinfectType: pick(['喷洒', '擦拭'], index),
      description: '',
      operatorId: 3001,
      operatorName: '张工',
      files: index % 3 ? [] : [{ objectId: 'ob-1' }],
    };
  });

type Goods = [code: string, name: string, unit: string, count: number, daysAgo: number, firm?: string];

/**
 * Oldest first, unlike the other records. Of the 100 masks received, 5 were handed out, which
 * leaves 95.
 */
const goods: Goods[] = [
  ['KZ', '口罩', '个', 100, 2],
  ['XDY', '消毒液', '瓶', 40, 2],
  ['KZ', '口罩', '个', -5, 1, '建工一公司'],
];

export const supplyOperations = (startedAt: number): SupplyOperation[] =>
  goods.map(([code, name, unit, operateCount, daysAgo, firm], index) => {
    const time = startedAt - daysAgo * day;
    // With a firm, the department is the one that received the goods. Without one, the person who
    // took them in stands there instead.
    return {
      id: 71 + index,
      projectId: first(startedAt),
      updateTime: time,
      code,
      name,
      unit,
      operateCount,
      operateTime: time,
      operateDeptId: firm ? '200' : 3001,
      operateDeptName: firm ?? '张工',
    };
  });
