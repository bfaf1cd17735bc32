import type { Bill } from '../bills/record';
import { rectifies, reviews } from '../bills/record';
import type { Context } from '../context';
import { qualityBills } from '../data/qualityBills';
import { safetyBills } from '../data/safetyBills';
import { need } from '../records';
import { get } from '../router';

interface Kind {
  id: string;
  bills: (startedAt: number) => Bill[];
  moduleCode: string;
  name: string;
  page: string;
}

const kinds: Kind[] = [
  {
    id: 'quality',
    bills: qualityBills,
    moduleCode: 'Tellan_Integration_Quality_Manage_For_Mobile',
    name: '质量检查单',
    page: 'QualityDetailPage',
  },
  {
    id: 'safety',
    bills: safetyBills,
    moduleCode: 'Tellan_Integration_Safety_Manage_For_Mobile',
    name: '安全检查单',
    page: 'SafetyDetailPage',
  },
];

/** As many as somebody gets done on a day without a network. */
const most = 10;

const billsOf = (context: Context, { bills }: Kind) =>
  context.state.of(bills).filter((one) => one.projectId === context.param('projectId'));

const waitsFor = (bill: Bill, memberId: string) =>
  (bill.qcState === 'unrectified' && rectifies(bill, memberId)) ||
  (bill.qcState === 'unreviewed' && reviews(bill, memberId));

const todo = ({ id: dataType, moduleCode, name, page }: Kind, bill: Bill) => {
  const { id, inspectionType, description, updateTime, qcState } = bill;
  const params = { item: { value: { id, inspectionType } } };
  return {
    id: `${dataType}-${id}`,
    dataType,
    moduleCode,
    formId: String(id),
    name,
    title: description,
    content: qcState === 'unrectified' ? '待整改' : '待复查',
    updateTime,
    qcState,
    actions: [],
    link: JSON.stringify({ mobile: { type: page, params } }),
    detailConfig: {
      urls: [`/${dataType}/{projectId}/${dataType}Inventory/{formId}/detail`],
      files: [
        {
          url: '/statistic/offline/{projectId}/{dataType}/{id}/files',
          params: [{ param: { projectId: bill.projectId, dataType, id } }],
        },
      ],
    },
  };
};

/** What the member can do without a network: the bills that wait for him. */
const todos = (context: Context) =>
  kinds.flatMap((kind) =>
    billsOf(context, kind)
      .filter((bill) => waitsFor(bill, context.member.id))
      .sort((a, b) => b.updateTime - a.updateTime)
      .slice(0, most)
      .map((bill) => todo(kind, bill)),
  );

/** All photos and papers that a bill shows. */
const files = (context: Context) => {
  const bill = need(billsOf(context, need(kinds, context.param('dataType'))), context.param('id'));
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
