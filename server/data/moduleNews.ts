/*
 * Lists the demo notifications, one per kind of page, each with the data a client needs to open
 * that page. Most entries go through about, which separates the list of records from the page
 * parameters. The lists are imported as functions and stored uncalled, so whoever reads the news
 * supplies the start time and finds the record by targetId. The ids here must therefore exist in
 * the lists they point to.
 */
import { acceptances } from './bills/acceptances';
import { hazardRegisters } from './bills/hazards';
import { safetyBills } from './bills/safetyBills';
import { pointTasks } from './fixedPoints';
import { inspectionForms } from './inspectionForms';
import { facilityAcceptances } from './materials/facilityAcceptances';
import { measurementBills } from './measurement/measurementBills';
import { patrols } from './patrols';
import { problems } from './periodicInspections';
import { progressRecords } from './progress';
import { samples } from './samples';
import { constructionLogs } from './siteRecords/constructionLogs';

/** When a record was changed or, if it never changes, created. */
type Dated = { updateTime: number; createTime?: number } | { updateTime?: number; createTime: number };
/**
 * Takes the start time because the demo records are dated relative to it.
 */
type Records = (startedAt: number) => ({ id: number } & Dated)[];

/** A notification about a record, with the page that shows it and the parameters of that page. */
export interface News {
  kind: string;
  text: string;
  /**
   * Set only on the entries that are written out in full; about leaves it out.
   */
  targetType?: string;
  targetId?: number;
  /** The list that contains the record. Its last change is the time of the notification. */
  records?: Records;
  /**
   * Holds either module, for the entries written out in full, or mobile, with the page parameters
   * that about collects.
   */
  link?: object;
}

/**
 * What about needs for a page. Any further property is passed on as a parameter of the page, and
 * since its type is unknown, the compiler doesn't notice a misspelt name.
 */
interface Target {
  moduleCode: string;
  type: string;
  records?: Records;
  [parameter: string]: unknown;
}

/**
 * Takes records out before the rest becomes link.mobile. It is a function, so it is no page
 * parameter and would be lost in JSON.
 */
const about = (kind: string, text: string, targetId: number, { records, ...mobile }: Target): News => ({
  kind,
  text,
  targetId,
  records,
  link: { mobile },
});

const projectId = '2001';

const entry = { moduleCode: 'Tellan_Integration_Quality_Facility_For_Mobile' };
/**
 * The two entries that use this differ in type, which has to suit the kind of finding that the
 * patrol bill with that id carries.
 */
const patrol = { moduleCode: 'Tellan_Project_Patrol_Inspection_For_Mobile', records: patrols };
/**
 * Lacks the module code and the traceId, which differ for monthly and quarterly inspections. The
 * state is that of the traces 6002 and 6052, which makeTraces creates as committed.
 */
const periodic = { type: 'SeasonInspectionProblemDetailPage', records: problems, projectId, state: 'COMMITTED' };
/**
 * Has no records, so the entries built on it bring no time of their own.
 */
const node = { moduleCode: 'Tellan_Progress_Management_For_Mobile', type: 'ProcessNodeDetailPage' };

/** One notification for each type of record that has a page. All belong to the first project, except the last one. */
export const moduleNews: News[] = [
  {
    kind: '安全检查',
    text: '安全隐患待整改',
    targetType: 'safety',
    targetId: 30_001,
    records: safetyBills,
    link: { module: 'inspection' },
  },
  {
    kind: '实测实量',
    text: '实测数据待复测',
    targetType: 'measurement',
    targetId: 40_001,
    records: measurementBills,
    link: { module: 'inspection' },
  },
  about('公司巡检', '质量巡检待整改', 7001, { ...patrol, type: 'PatrolInspectionQualityDetailPage' }),
  about('公司巡检', '安全巡检待复查', 7002, { ...patrol, type: 'PatrolInspectionSafetyDetailPage' }),
  about('定点巡视', '今日巡视未完成', 8001, {
    moduleCode: 'Tellan_Patrol_Record_For_Mobile',
    type: 'FixPointInspectionDetailPage',
    records: pointTasks,
    inspectionId: 8001,
    projectId,
  }),
  about('月检', '月检问题待整改', 6101, {
    ...periodic,
    moduleCode: 'Tellan_Monthly_Inspection_For_Mobile',
    traceId: 6002,
  }),
  about('季检', '季检问题待整改', 6201, {
    ...periodic,
    moduleCode: 'Tellan_Quarterly_Inspection_For_Mobile',
    traceId: 6052,
  }),
  about('样板管理', '样板待自评', 6501, {
    moduleCode: 'Tellan_Sample_Project_For_Mobile',
    type: 'SampleProjectDetailPage',
    records: samples,
    projectId,
  }),
  about('施工日志', '施工日志待审批', 100, {
    moduleCode: 'Tellan_Construction_Log_For_Mobile',
    type: 'ConstructionLogDetailPage',
    records: constructionLogs,
  }),
  about('进度管理', '节点即将开始', 701, { ...node, planId: 601, taskId: 701, projectId }),
  about('材设进场', '材设进场已验收', 8502, {
    ...entry,
    type: 'EquipmentDetailPage',
    records: acceptances,
    item: { id: 8502 },
  }),
  about('材设进场', '材料待验收', 8001, {
    ...entry,
    type: 'FacilityDetailPage',
    records: facilityAcceptances,
    item: { value: { id: 8001 } },
  }),
  about('停止点见证点', '停止点待检查', 7201, {
    moduleCode: 'Tellan_Integration_InspectionForm_Manage_For_Mobile',
    type: 'InspectionFormDetailPage',
    records: inspectionForms,
    item: { id: 7201 },
  }),
  about('危险源', '危险源清单待提交', 2, {
    moduleCode: 'Tellan_Integration_Safety_Manage_For_Mobile',
    type: 'HazardDetailPage',
    records: hazardRegisters,
    name: '二季度危险源辨识',
  }),
  about('形象进度', '形象进度已填报', 9101, {
    moduleCode: 'Demo_Graphic_Record_For_Mobile',
    type: 'GraphicProgressDetailSimplePage',
    records: progressRecords,
  }),
  about('远程巡检', '远程巡检即将开始', 0, { moduleCode: 'Lum_Glasses_Work_Tasks_hardware', type: 'RTCTasksPage' }),
  about('进度管理', '二期节点即将开始', 1701, { ...node, planId: 602, taskId: 1701, projectId: '2002' }),
];
