/*
 * Generates the measurement bills of all projects from the given start time. Each project
 * contributes its firms and rooms, and the position of a bill in its project decides its room,
 * time and state. Everything else that varies follows from the state: the result, the readings,
 * the rectification fields and the progress. Only when all bills exist are they passed to
 * `placed`, together with the places on the model and the drawings. Nothing is kept between calls.
 */
import { buildings } from '../buildings';
import { firms } from '../firms';
import { onDrawing, onElement, placed } from '../models/marks';
import { projects } from '../projects';
import { measureItem } from './measureItems';

type Id = number | string;

interface File {
  objectId: string;
  name?: string;
}

/** An item with all its readings. Without a result, it is unfinished. */
export interface ItemRecord {
  itemId: Id;
  itemName?: string;
  /**
   * Null as long as the item has not been measured.
   */
  isOk?: boolean | null;
  measurementRecords?: object[];
  designValues?: { value: unknown }[];
  files?: File[];
}

/** A step after the measurement. */
export interface Progress {
  id: number;
  billType: '整改' | '复查';
  handlerId: number;
  handlerName: string;
  handlerTitle: string;
  commitTime: number;
  isOk: boolean | null;
  description: string;
  lastRectificationDate: number | null;
  files: File[];
  items?: ItemRecord[];
}

/** A draft for measuring the items again after a rectification. */
export interface Review {
  id: number;
  inspectionId: number;
  rectificationId: Id;
  description: string;
  items: ItemRecord[];
}

export type MeasurementState = 'staged' | 'unrectified' | 'unreviewed' | 'unqualified' | 'qualified';

export interface MeasurementBill {
  id: number;
  code: string;
  projectId: string;
  inspectionType: 'inspection';
  qcState: MeasurementState;
  isOk: boolean | null;
  isManualSet: boolean;
  creatorId: number;
  creatorName: string;
  inspectionUserTitle: string;
  createTime: number;
  commitTime?: number;
  updateTime: number;
  buildingName?: string;
  floorName?: string;
  elementName?: string;
  roomId?: Id;
  needRectification?: boolean;
  responsibleUserId?: Id | null;
  assignmentUsers: { userIdTo: Id; userNameTo: string }[];
  items: ItemRecord[];
  progress: Progress[];
  review?: Review;
  /** Place, type of work and all other members of the form. */
  [field: string]: unknown;
}

const hour = 3_600_000;
const day = 24 * hour;

/**
 * Assigned in rotation. Projects after the first have six bills and so go through the list exactly
 * once, which gives them every state.
 */
const states: MeasurementState[] = ['unrectified', 'qualified', 'unreviewed', 'qualified', 'unqualified', 'staged'];

/**
 * The limits repeat the upper ones of item 701, so the two must change together. Lower limits are
 * not tested, as `walls` passes only values from 1 to 8. A reading of 8 fails, but is no burst
 * point, since it does not exceed 10.
 */
const point = (value: number) => ({
  measureValues: [{ index: 0, value: String(value) }],
  isOk: value <= 5,
  isBurstPoint: value > 10,
});

/** Readings for vertical walls. If the bill has failed, one of them is out of tolerance. */
function walls(isOk: boolean): ItemRecord {
  // Two areas with two points each, as item 701 asks for. The 8 makes the second area fail while
  // the first still passes.
  const areas = [
    [2, 4],
    [1, isOk ? 3 : 8],
  ];
  return {
    itemId: 701,
    itemName: '垂直度',
    isOk,
    designValues: [],
    files: [],
    measurementRecords: areas.map((values) => ({
      isOk: values.every((value) => value <= 5),
      areaRecords: values.map(point),
    })),
  };
}

/**
 * The name comes from the list of items, and the null result marks the item as open. Staged bills
 * use it next to a finished one.
 */
const unmeasured = (itemId: number): ItemRecord => ({ itemId, itemName: measureItem(itemId)?.name, isOk: null });

/** Walls in the rooms that were measured. */
const places = {
  40001: { ...onElement('F1', 'E1'), ...onDrawing('6011', 720, 1560) },
  40002: onElement('F1', 'E47'),
  40003: onElement('F1', 'E116'),
  40005: onElement('F1', 'E2'),
};

export const measurementBills = (startedAt: number): MeasurementBill[] => {
  const bills = projects(startedAt).flatMap(({ id: projectId, name: projectName }, project) => {
    const ownFirms = firms(startedAt).filter((one) => one.projectId === projectId);
    // Falls back to the project's first firm if none has the wanted role, so both roles may go to
    // the same firm. The result is undefined only for a project without firms.
    const firmOf = (unit: string) => ownFirms.find((one) => one.coperationAuthEnum === unit) ?? ownFirms[0];
    const [inspecting, building] = [firmOf('NBDW'), firmOf('SGDW')];
    const [inspector, responsible] = [inspecting?.coperationRoles[0], building?.coperationRoles[0]];
    // A project without a firm or without a person in it gets no bills, because `flatMap` drops
    // the empty array.
    if (!inspecting || !building || !inspector || !responsible) return [];
    // Keeps the house with each room, since the bill also needs the names of its unit and floor.
    const rooms = buildings(startedAt)
      .filter((one) => one.projectId === projectId)
      .flatMap((house) => house.rooms.map((room) => ({ house, room })));

    return Array.from({ length: project === 0 ? 26 : 6 }, (_, index): MeasurementBill => {
      const qcState = states[index % states.length] as MeasurementState;
      // Some rooms are measured twice.
      const { house, room } = rooms[(index * 5) % 20] as (typeof rooms)[number];
      // Leaves 1000 ids per project, so the third bill of the second project is 41003. The keys of
      // `places` are ids of the first project and depend on this formula.
      const id = 40_001 + project * 1000 + index;
      // Bills lie nine hours apart, the newest one hour before the start. Index 2 gives 19 hours
      // before it.
      const commitTime = startedAt - index * 9 * hour - hour;
      const isOk = qcState === 'staged' ? null : qcState === 'qualified';
      // An unqualified bill has failed too, but asks for no rectification.
      const needRectification = qcState === 'unrectified' || qcState === 'unreviewed';
      // Used only by unreviewed bills. Its time, ten minutes after the commit, is also their
      // `updateTime`, and it stays in the past because every commit is at least an hour old.
      const rectified: Progress = {
        id: id * 10,
        billType: '整改',
        handlerId: responsible.userId,
        handlerName: responsible.name,
        handlerTitle: responsible.title,
        commitTime: commitTime + 600_000,
        isOk: null,
        description: '已打磨修整',
        lastRectificationDate: null,
        files: [{ objectId: 'ob-2', name: '整改后.png' }],
      };
      // The rectification fields are absent, not empty, on bills that need none, as spreading
      // false adds nothing. The deadline is midnight, in the server's time zone, of the day three
      // days after the start.
      return {
        id,
        code: `SCSL_${projectId}_${String(index + 1).padStart(3, '0')}`,
        projectId,
        projectName,
        inspectionType: 'inspection',
        qcState,
        isOk,
        isManualSet: false,
        creatorId: inspector.userId,
        creatorName: inspector.name,
        inspectionUserTitle: inspector.title,
        inspectionCompanyId: inspecting.deptId,
        inspectionCompanyName: inspecting.coperationName,
        createTime: commitTime,
        commitTime,
        updateTime: qcState === 'unreviewed' ? rectified.commitTime : commitTime,
        checkTypeCode: 'process',
        checkTypeName: '过程检查',
        deptTypes: [{ code: 'Tellan_Measurement_Dept_Type_Tellan', name: '建设方' }],
        buildingId: house.id,
        buildingName: house.name,
        buildingUnitId: room.unitId,
        buildingUnitName: house.units.find((one) => one.id === room.unitId)?.name,
        floorId: room.floorId,
        floorName: house.floors.find((one) => one.id === room.floorId)?.name,
        roomId: room.id,
        roomName: room.name,
        partialId: 10,
        partialName: '混凝土工程',
        needRectification,
        ...(needRectification && {
          lastRectificationDate: new Date(startedAt + 3 * day).setHours(0, 0, 0, 0),
          constructionCompanyId: building.deptId,
          constructionCompanyName: building.coperationName,
          responsibleUserId: responsible.userId,
          responsibleUserName: responsible.name,
          responsibleUserTitle: responsible.title,
        }),
        assignmentUsers: [],
        items: qcState === 'staged' ? [walls(true), unmeasured(702)] : [walls(isOk === true)],
        progress: qcState === 'unreviewed' ? [rectified] : [],
      };
    });
  });
  return placed(bills, places);
};
