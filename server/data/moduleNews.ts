/** What a module tells of one of its records: the page that shows it, and what that page reads. */
export interface News {
  kind: string;
  text: string;
  targetType?: string;
  targetId?: number;
  link?: object;
}

const about = (kind: string, text: string, targetId: number, moduleCode: string, type: string, more: object = {}) => ({
  kind,
  text,
  targetId,
  link: { mobile: { moduleCode, type, ...more } },
});

const projectId = '2001';

const entries = 'Tellan_Integration_Quality_Facility_For_Mobile';
const patrol = 'Tellan_Project_Patrol_Inspection_For_Mobile';
const plans = 'Tellan_Progress_Management_For_Mobile';

/** One for each kind of record that has a page, all of the first project but the last one. */
export const moduleNews: News[] = [
  {
    kind: '安全检查',
    text: '安全隐患待整改',
    targetType: 'safety',
    targetId: 30_001,
    link: { module: 'inspection' },
  },
  {
    kind: '实测实量',
    text: '实测数据待复测',
    targetType: 'measurement',
    targetId: 40_001,
    link: { module: 'inspection' },
  },
  about('公司巡检', '质量巡检待整改', 7001, patrol, 'PatrolInspectionQualityDetailPage'),
  about('公司巡检', '安全巡检待复查', 7002, patrol, 'PatrolInspectionSafetyDetailPage'),
  about('定点巡视', '今日巡视未完成', 8001, 'Tellan_Patrol_Record_For_Mobile', 'FixPointInspectionDetailPage', {
    inspectionId: 8001,
    projectId,
  }),
  about('月检', '月检问题待整改', 6101, 'Tellan_Monthly_Inspection_For_Mobile', 'SeasonInspectionProblemDetailPage', {
    traceId: 6002,
    projectId,
    state: 'COMMITTED',
  }),
  about('季检', '季检问题待整改', 6201, 'Tellan_Quarterly_Inspection_For_Mobile', 'SeasonInspectionProblemDetailPage', {
    traceId: 6052,
    projectId,
    state: 'COMMITTED',
  }),
  about('样板管理', '样板待自评', 6501, 'Tellan_Sample_Project_For_Mobile', 'SampleProjectDetailPage', { projectId }),
  about('施工日志', '施工日志待审批', 100, 'Tellan_Construction_Log_For_Mobile', 'ConstructionLogDetailPage'),
  about('进度管理', '节点即将开始', 701, plans, 'ProcessNodeDetailPage', { planId: 601, taskId: 701, projectId }),
  about('材设进场', '材设进场已验收', 8502, entries, 'EquipmentDetailPage', { item: { id: 8502 } }),
  about('材设进场', '材料待验收', 8001, entries, 'FacilityDetailPage', { item: { value: { id: 8001 } } }),
  about(
    '停止点见证点',
    '停止点待检查',
    7201,
    'Tellan_Integration_InspectionForm_Manage_For_Mobile',
    'InspectionFormDetailPage',
    { item: { id: 7201 } },
  ),
  about('危险源', '危险源清单待提交', 2, 'Tellan_Integration_Safety_Manage_For_Mobile', 'HazardDetailPage', {
    name: '二季度危险源辨识',
  }),
  about('形象进度', '形象进度已填报', 9101, 'Demo_Graphic_Record_For_Mobile', 'GraphicProgressDetailSimplePage'),
  about('远程巡检', '远程巡检即将开始', 0, 'Lum_Glasses_Work_Tasks_hardware', 'RTCTasksPage'),
  about('进度管理', '二期节点即将开始', 1701, plans, 'ProcessNodeDetailPage', {
    planId: 602,
    taskId: 1701,
    projectId: '2002',
  }),
];
