import { get } from '../../router';

const day = 86_400_000;

const news = () => [
  { messageType: '通知', messageContent: '一期样板房将于本周六开放，请各部门做好接待准备', dataDate: Date.now() },
  { messageType: '安全', messageContent: '寒潮来临，各工地检查临边防护与用电', dataDate: Date.now() - day },
  { messageType: '质量', messageContent: '第四季度实测实量排名已公布', dataDate: Date.now() - 4 * day },
];

const deviceWarnings = () => [
  {
    messageType: '停电',
    messageContent: '夜间检修',
    dataDate: Date.now() + day,
    dataItemProps: [{ name: '1号塔吊' }, { name: '2号升降机' }],
  },
  { messageType: '信号中断', dataDate: Date.now() + 2 * day, dataItemProps: [{ name: '东门道闸' }] },
];

export const routes = [get('/statistic/news', news), get('/statistic/deviceWarnings', deviceWarnings)];
