import { steer } from '../../../server/testHelpers';
import { person, phone } from '../person';

const { requests } = steer(process.env[`${phone.platform}_SERVER`] ?? '');

/** Waits until the open tasks are stored, which takes a moment after the request for the last one. */
const untilDownloaded = async () => {
  const isAsked = async () => (await requests()).some(({ path }) => path.endsWith('/fixedPointInspectionTasks/8005'));
  while (!(await isAsked())) await new Promise((done) => setTimeout(done, 1000));
  await new Promise((done) => setTimeout(done, 4000));
};

/** A patroller visits a point offline, and the system ends the client before the visit is sent. */
export const offlineVisit = async () => {
  await person.logOut();
  await person.logIn('ligong');
  await person.press('定点巡视');
  await untilDownloaded();
  phone.setNetwork(false);
  phone.holdUp('/fixpoint?projectId=2001&pointId=8101');
  await person.press('扫描二维码 基坑东侧');
  await person.press('查看照片');
  phone.holdUp();
  await person.goBack();
  await person.type('现场情况描述', '护栏牢固');
  await person.press('正常');
  await person.press('确认');
  await person.reads('网络未连接，已保存在本机，联网后自动提交');
  await person.reads('待同步');
  const before = phone.sent.length;
  person.close();

  await person.reopen();
  await person.sees('滨江花园一期');
  phone.setNetwork(true);
  await person.reads('定点巡视离线数据同步完成！');
  // The photo has survived the end of the client.
  expect(phone.sent.slice(before)).toEqual(['picture 800x1422 of the site']);
  await person.logOut();
  await person.logIn('zhangjian');
  // Logging out also aborts downloads that have just begun.
  person.expects(/暂无网络|登录已失效/);
};
