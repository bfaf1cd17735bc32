import type { Bill } from '../bills/record';
import { accounts } from './accounts';
import { qualityBills } from './bills/qualityBills';
import { moduleNews, type News } from './moduleNews';
import { type Project, projects } from './projects';

const hour = 3_600_000;

export interface Message {
  id: number;
  /** Id of the member who receives the message. */
  receiverId: string;
  deptId: string;
  messageType: 'NOTIFICATION' | 'MARK_UP' | 'SUBSCRIBE' | 'QUESTION';
  beRead: boolean;
  sendTime: number;
  creatorId?: string;
  creatorName?: string;
  /** For notifications, JSON with `messageType` and `messageContent`. Otherwise the text itself. */
  content: string;
  targetType: string;
  targetId?: number;
  /** JSON that describes what the client opens. */
  link: string;
}

/**
 * Different types of notifications: only text, and links to a bill, an address, and a module outside the project's
 * menu.
 */
const notices = ({ id, projectId, inspectionType, description }: Bill): News[] => [
  { kind: '会议', text: '周例会改在周四上午九点' },
  {
    kind: '质量检查',
    text: `${description}，请尽快整改`,
    targetType: 'quality',
    targetId: id,
    records: qualityBills,
    link: { module: inspectionType },
  },
  {
    kind: '巡检看板',
    text: '本周巡检汇总已更新',
    link: { mobile: { type: 'ThirdPage', url: `{host}/h5/board.html?nodeId=${projectId}` } },
  },
  {
    kind: '经营看板',
    text: '上月经营数据已发布',
    link: { mobile: { type: 'ThirdPage', moduleCode: 'Demo_Dashboard_For_Mobile' } },
  },
];

/** Notifications about the enterprise's plans. */
const planNotices: News[] = [
  { kind: '内控节点', text: '样板间验收已逾期，请尽快完成', targetType: 'planTasks' },
  { kind: '楼栋节点', text: '1号楼主体封顶已到期', targetType: 'buildingPlan' },
];

/** Number of bills with notifications. It gives every user more than one page. */
const ROUNDS = 4;

/** The notifications of a project, the newest first. The time of each is the last change of its record. */
function newsOf(project: Project, startedAt: number): (News & { sendTime: number })[] {
  const bills = qualityBills(startedAt).filter((one) => one.projectId === project.id && one.qcState === 'unrectified');
  const news = [
    ...(project.tenantId === '104' ? planNotices : []),
    ...bills.slice(0, ROUNDS).flatMap(notices),
    ...(project.id === '2001' ? moduleNews : []),
  ];
  return news
    .map(({ records, ...one }, index) => {
      const record = records?.(startedAt).find(({ id }) => id === one.targetId);
      return { ...one, sendTime: record?.updateTime ?? record?.createTime ?? startedAt - (index * 7 + 1) * hour };
    })
    .sort((a, b) => b.sendTime - a.sendTime);
}

/** Two messages are always unread: the newest about a quality bill, and the newest about anything else. */
export function messages(startedAt: number): Message[] {
  const all = projects(startedAt);
  const members = accounts().flatMap((one) => one.members);
  const newsByProject = new Map<Project, ReturnType<typeof newsOf>>();
  return members.flatMap(({ id: receiverId, tenantId }, place) => {
    const project = all.find((one) => one.tenantId === tenantId);
    if (!project) throw new Error(`Tenant ${tenantId} has no project to tell of.`);
    if (!newsByProject.has(project)) newsByProject.set(project, newsOf(project, startedAt));
    const news = newsByProject.get(project) ?? [];
    const unread = [true, false].map((isBill) =>
      news.findIndex(({ targetType }) => (targetType === 'quality') === isBill),
    );
    return news.map(
      ({ kind, text, link = {}, ...target }, index): Message => ({
        id: 500 + place * 100 + index,
        receiverId,
        deptId: project.id,
        messageType: 'NOTIFICATION',
        beRead: !unread.includes(index),
        content: JSON.stringify({ messageType: kind, messageContent: text }),
        targetType: '',
        ...target,
        link: JSON.stringify(link),
      }),
    );
  });
}
