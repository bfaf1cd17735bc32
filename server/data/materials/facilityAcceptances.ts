import { projects } from '../projects';

interface StoredFile {
  objectId: string;
  name: string;
  extension: string;
}

type QcState =
  | 'unaccept'
  | 'unconfirm'
  | 'untest'
  | 'testing'
  | 'unretest'
  | 'retesting'
  | 'tested'
  | 'accepted'
  | 'unExitConfirm'
  | 'exit';

/** A delivery that the contractor has announced. */
export interface Application {
  segmentId: string;
  segmentName: string;
  facilityId: string;
  facilityName: string;
  facilityType: string;
  typeName: string;
  specification: string;
  modelNum: string;
  unit: string;
  quantity: string;
  acceptanceContent: string;
  approachDate: number | string;
  acceptanceUserName: string;
  acceptanceCompanyName: string;
  supervisorUserId: number;
  supervisorUserName: string;
  ownerUserIds: (number | string)[];
  ownerUserNames: string[];
  notificationUsers: { userId: number; userName: string }[];
  files: StoredFile[];
  videos: StoredFile[];
  attachments: string;
  description: string;
  /** The model element in which it is installed. */
  kdocFileId?: string;
  elementId?: string;
}

export interface Verdict {
  qualified: boolean;
  creatorId: number;
  acceptanceContent?: string;
  needTest?: boolean;
  sendUserId?: number | string;
  sendUserName?: string;
  qcState?: QcState;
  [field: string]: unknown;
}

/** A delivery to the site, from the application to the laboratory's report. */
export interface FacilityAcceptance extends Application {
  id: number;
  projectId: string;
  name: string;
  qcState: QcState;
  creatorId: number;
  createTime: number;
  updateTime: number;
  supervisorConfirmInfo?: Verdict;
  ownerConfirmInfos: Verdict[];
  /** The later stages, by their names in the record. */
  stages: Partial<Record<Stage, object>>;
}

export type Stage = 'testInfo' | 'testReportInfo' | 'retestInfo' | 'retestReportInfo' | 'exitConfirmInfo';

const day = 24 * 3_600_000;
const photo: StoredFile = { objectId: 'ob-1', name: '现场.jpg', extension: 'jpg' };

const goods = [
  {
    id: 'd1',
    name: '螺纹钢',
    category: '钢筋',
    type: '材料类型',
    specification: 'Φ12',
    modelNum: 'HRB400',
    unit: '吨',
  },
  {
    id: 'd3',
    name: '预拌混凝土',
    category: '混凝土',
    type: '材料类型',
    specification: 'C35',
    modelNum: '',
    unit: '方',
  },
  {
    id: 'd5',
    name: '配电箱',
    category: '配电设备',
    type: '设备类型',
    specification: '600×800',
    modelNum: 'XL-21',
    unit: '台',
  },
];

const states: QcState[] = [
  'unaccept',
  'unconfirm',
  'untest',
  'testing',
  'unretest',
  'retesting',
  'tested',
  'accepted',
  'unExitConfirm',
  'exit',
];

/** The stages that a record in each state has completed. */
const passed: Record<QcState, Stage[] | undefined> = {
  unaccept: undefined,
  unconfirm: undefined,
  accepted: [],
  unExitConfirm: [],
  untest: [],
  exit: ['exitConfirmInfo'],
  testing: ['testInfo'],
  tested: ['testInfo', 'testReportInfo'],
  unretest: ['testInfo', 'testReportInfo'],
  retesting: ['testInfo', 'testReportInfo', 'retestInfo'],
};

const stageOf = (stage: Stage, time: number, qcState: QcState): object => {
  if (stage === 'exitConfirmInfo') return { description: '已装车退场', sceneFiles: [photo], videos: [] };
  return stage.endsWith('ReportInfo')
    ? { qualified: qcState === 'tested', files: [photo], attachments: '[]' }
    : { quantity: '2', sendDate: time, files: [photo] };
};

export const facilityAcceptances = (startedAt: number): FacilityAcceptance[] =>
  projects(startedAt).flatMap(({ id: projectId, tenantId }, project) =>
    Array.from({ length: project ? (tenantId === '101' ? 2 : 0) : 25 }, (_, index): FacilityAcceptance => {
      const qcState = states[index % states.length] ?? 'unaccept';
      const time = startedAt - (index + 1) * day;
      const {
        id: facilityId,
        name: facilityName,
        category,
        type,
        ...kind
      } = goods[index % goods.length] ?? (goods[0] as (typeof goods)[0]);
      const acceptanceContent = '规格相符;表面无锈蚀';
      const judged: Verdict = {
        qualified: !['exit', 'unExitConfirm'].includes(qcState),
        creatorId: 51,
        acceptanceContent,
        certificationFiles: [photo],
        sceneFiles: [photo],
        files: [photo],
        videos: [],
        attachments: '[]',
        description: '',
        ...(!['accepted', 'exit', 'unExitConfirm'].includes(qcState) && {
          needTest: true,
          sendUserId: 51,
          sendUserName: '王监',
        }),
      };
      return {
        id: 8001 + project * 100 + index,
        projectId,
        name: `${category}-${facilityName}`,
        typeName: `${category}-${facilityName}`,
        qcState,
        creatorId: 41,
        createTime: time,
        updateTime: time,
        approachDate: time,
        segmentId: '1',
        segmentName: '一标段',
        facilityId,
        facilityName,
        facilityType: type,
        ...kind,
        quantity: String(20 + index),
        acceptanceContent,
        acceptanceUserName: '李工',
        acceptanceCompanyName: '建工一公司',
        supervisorUserId: 51,
        supervisorUserName: '王监',
        ownerUserIds: [31],
        ownerUserNames: ['张检'],
        notificationUsers: index % 5 ? [] : [{ userId: 31, userName: '张检' }],
        files: [photo],
        videos: [],
        attachments: '[]',
        description: '',
        ...(qcState !== 'unaccept' && { supervisorConfirmInfo: judged }),
        ownerConfirmInfos: passed[qcState] && judged.qualified ? [{ ...judged, creatorId: 31 }] : [],
        stages: Object.fromEntries((passed[qcState] ?? []).map((stage) => [stage, stageOf(stage, time, qcState)])),
      };
    }),
  );
