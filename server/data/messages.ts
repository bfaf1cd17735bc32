import type { Bill } from '../bills/record';
import { accounts } from './accounts';
import { qualityBills } from './bills/qualityBills';
import { moduleNews, type News } from './moduleNews';
import { projects } from './projects';

const hour = 3_600_000;

export interface Message {
  id: number;
  /** Member who gets it. */
  receiverId: string;
  deptId: string;
  messageType: 'NOTIFICATION' | 'MARK_UP' | 'SUBSCRIBE' | 'QUESTION';
  beRead: boolean;
  sendTime: number;
  creatorId?: string;
  creatorName?: string;
  /** For notifications JSON text with `messageType` and `messageContent`, else the text itself. */
  content: string;
  targetType: string;
  targetId?: number;
  /** JSON text that says what a client opens. */
  link: string;
}

/** What a bill, an address, and a module outside the project's own have to say; the last one is only text. */
const notices = ({ id, inspectionType, description }: Bill): News[] => [
  {
    kind: '质量检查',
    text: `${description}，请尽快整改`,
    targetType: 'quality',
    targetId: id,
    link: { module: inspectionType },
  },
  {
    kind: '巡检看板',
    text: '本周巡检汇总已更新',
    link: { mobile: { type: 'ThirdPage', url: '{host}/h5/board.html' } },
  },
  {
    kind: '经营看板',
    text: '上月经营数据已发布',
    link: { mobile: { type: 'ThirdPage', moduleCode: 'Demo_Dashboard_For_Mobile' } },
  },
  { kind: '会议', text: '周例会改在周四上午九点' },
];

/** What waits on the level of the enterprise. */
const planNotices: News[] = [
  { kind: '内控节点', text: '样板间验收已逾期，请尽快完成', targetType: 'planTasks' },
  { kind: '楼栋节点', text: '1号楼主体封顶已到期', targetType: 'buildingPlan' },
];

/** More than a page for everybody, newest first; two are unread. */
const atLeast = 13;

export function messages(startedAt: number): Message[] {
  const bills = qualityBills(startedAt);
  const members = accounts().flatMap((one) => one.members);
  return members.flatMap(({ id: receiverId, tenantId }, place) => {
    const deptId = projects(startedAt).find((one) => one.tenantId === tenantId)?.id ?? '';
    const bill = bills.find((one) => one.projectId === deptId);
    if (!bill) throw new Error(`Project ${deptId} has no bill to tell of.`);
    const kinds = [
      ...(tenantId === '104' ? planNotices : []),
      ...notices(bill),
      ...(deptId === '2001' ? moduleNews : []),
    ];
    return Array.from({ length: Math.max(atLeast, kinds.length) }, (_, index): Message => {
      const { kind, text, link = {}, ...target } = kinds[index % kinds.length] as News;
      return {
        id: 500 + place * 100 + index,
        receiverId,
        deptId,
        messageType: 'NOTIFICATION',
        beRead: index >= 2,
        sendTime: startedAt - (index * 7 + 1) * hour,
        content: JSON.stringify({ messageType: kind, messageContent: text }),
        targetType: '',
        ...target,
        link: JSON.stringify(link),
      };
    });
  });
}
