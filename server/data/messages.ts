import { accounts } from './accounts';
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
  link: string;
}

const notices: [kind: string, text: string][] = [
  ['质量检查', '三层梁底露筋，请在3日内整改'],
  ['安全检查', '东侧临边防护缺失，请立即处理'],
  ['文档中心', '施工组织设计已更新'],
  ['会议', '周例会改在周四上午九点'],
];

/** More than a page for everybody, newest first; two are unread. */
const noticesPerMember = 13;

export function messages(startedAt: number): Message[] {
  const all = projects(startedAt);
  const members = accounts().flatMap((one) => one.members);
  return members.flatMap(({ id: receiverId, tenantId }, place) =>
    Array.from({ length: noticesPerMember }, (_, index): Message => {
      const [messageType, messageContent] = notices[index % notices.length] ?? ['', ''];
      return {
        id: 500 + place * 100 + index,
        receiverId,
        deptId: all.find((one) => one.tenantId === tenantId)?.id ?? '',
        messageType: 'NOTIFICATION',
        beRead: index >= 2,
        sendTime: startedAt - (index * 7 + 1) * hour,
        content: JSON.stringify({ messageType, messageContent }),
        targetType: '',
        link: '{}',
      };
    }),
  );
}
