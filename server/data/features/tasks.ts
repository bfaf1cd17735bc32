import type { Feature } from '.';

const code = 'Demo_Task_For_Mobile';

const app = (icon: string) => ({ icon, moduleCode: code });

export const feature: Feature = {
  modules: [{ id: '1903', code, name: '任务', extData: {}, levels: ['PROJECT'] }],
  menu: [
    ['1900', '110', 'progress', '计划与任务', 'SectionSmallItemsView'],
    ['1903', '1900', 'approval', '审批待办', 'TaskApprovalListPage', app('icon_main_approval')],
    ['1904', '1900', 'approval.done', '已办记录', 'TaskApprovalDoneListPage', app('icon_main_approval_done')],
    ['1906', '1900', 'search', '综合搜索', 'SearchPage', app('icon_main_find')],
    ['1920', '110', 'right', '右侧', 'rightBarItem'],
    ['1921', '1920', 'message', '消息', 'MainRightMessageBarItemView', { icon: 'icon_my_message_white' }],
    ['1922', '1920', 'message.count', '未读消息', 'NumberMessageBadgeView'],
  ],
};
