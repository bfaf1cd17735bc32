import type { Bill } from '../bills/record';
import { rectifies, reviews } from '../bills/record';
import { type BillService, billsOfProject, needBill, targetsOf } from '../bills/service';
import type { Context } from '../context';
import { holdsRight } from '../data/features';
import { need } from '../recordLists';
import { get } from '../router';
import { qualityService } from './bills/quality';
import { safetyService } from './bills/safety';
import { patrolService } from './patrols';

interface Kind {
  id: string;
  service: BillService;
  moduleCode: string;
  name: string;
  /** The page of a bill and its parameters. */
  page: (bill: Bill) => { type: string; params: object };
  /** Address of the bill's details. */
  detail: (bill: Bill) => string;
}

const inventory = (service: string) => () => `/${service}/{projectId}/${service}Inventory/{formId}/detail`;

const billPage = (type: string) => (bill: Bill) => {
  const { id, inspectionType } = bill;
  return { type, params: { item: { value: { id, inspectionType } } } };
};

const patrolPages: Record<string, string> = {
  qualityInspections: 'PatrolInspectionQualityDetailPage',
  safetyInspections: 'PatrolInspectionSafetyDetailPage',
  environmentInspections: 'PatrolInspectionEnvironmentDetailPage',
  othersInspections: 'PatrolInspectionOtherDetailPage',
};

const kinds: Kind[] = [
  {
    id: 'quality',
    service: qualityService,
    moduleCode: 'Tellan_Integration_Quality_Manage_For_Mobile',
    name: '质量检查单',
    page: billPage('QualityDetailPage'),
    detail: inventory('quality'),
  },
  {
    id: 'safety',
    service: safetyService,
    moduleCode: 'Tellan_Integration_Safety_Manage_For_Mobile',
    name: '安全检查单',
    page: billPage('SafetyDetailPage'),
    detail: inventory('safety'),
  },
  {
    id: 'projectInspection',
    service: patrolService,
    moduleCode: 'Tellan_Project_Patrol_Inspection_For_Mobile',
    name: '公司巡检',
    page: ({ id, inspectionType }) => ({ type: patrolPages[inspectionType] ?? '', params: { id, inspectionType } }),
    detail: ({ inspectionType }) => `/statistic/{projectId}/projectInspections/${inspectionType}/{formId}`,
  },
];

/** About as many as one person can finish in a day without a network. */
const most = 10;

const waitsFor = ({ member }: Context, { service }: Kind, bill: Bill) => {
  const { rectify = '', review = '' } = targetsOf(service, bill.inspectionType);
  const may = (target: string, right: string) => holdsRight(member.role, target, [right]);
  return (
    (bill.qcState === 'unrectified' &&
      rectifies(bill, member.id) &&
      may(rectify, service.rectifyRight ?? 'ModifyGrant')) ||
    (bill.qcState === 'unreviewed' && reviews(bill, member.id) && may(review, 'ModifySelf'))
  );
};

const todo = ({ id: dataType, moduleCode, name, page, detail }: Kind, bill: Bill) => {
  const { id, description, buildingName, floorName, updateTime, qcState } = bill;
  return {
    id: `${dataType}-${id}`,
    dataType,
    moduleCode,
    formId: String(id),
    name,
    title: description,
    content: [buildingName, floorName].filter(Boolean).join('-'),
    updateTime,
    qcState,
    actions: [],
    link: JSON.stringify({ mobile: page(bill) }),
    detailConfig: {
      urls: [detail(bill)],
      files: [
        {
          url: '/statistic/offline/{projectId}/{dataType}/{id}/files',
          params: [{ param: { projectId: bill.projectId, dataType, id } }],
        },
      ],
    },
  };
};

/** The bills that the member can process without a network. */
const todos = (context: Context) =>
  kinds.flatMap((kind) =>
    billsOfProject(context, kind.service)
      .filter((bill) => waitsFor(context, kind, bill))
      .sort((a, b) => b.updateTime - a.updateTime)
      .slice(0, most)
      .map((bill) => todo(kind, bill)),
  );

/** All photos, videos and documents of a bill. */
const files = (context: Context) => {
  const bill = needBill(context, need(kinds, context.param('dataType')).service, context.param('id'));
  const all = [bill, ...bill.steps];
  return {
    files: all.flatMap((one) => one.files),
    videos: all.flatMap((one) => one.videos),
    attachmentFiles: all.flatMap((one) => one.attachmentFiles),
  };
};

export const routes = [
  get('/statistic/offline/app/queryCurrentOffLines/:projectId', todos),
  get('/statistic/offline/:projectId/:dataType/:id/files', files),
];
