import { person, phone } from '../person';

/** An inspector takes his bills along for a day without a network, and looks at one of them. */
export const offlineDay = async () => {
  await person.tap('我的');
  await person.press('离线管理');
  await person.press('基础数据缓存');
  await person.press('开始');
  await person.reads('缓存完成');
  await person.goBack();
  await person.tap('首页');
  await person.press('离线设置');
  await person.press('缓存质检问题');
  await person.press('缓存');
  await person.press('已缓存质检问题');
  await person.reads(/^缓存时间:/);
  await person.goBack();
  await person.goBack();
  await person.tap('我的');
  await person.press(/^离线管理/);
  await person.press('进入离线模式');
  await person.reads(/^离线待办/);
  phone.setNetwork(false);
  await person.press('质量检查');
  await person.tap('全部');
  await person.press(/1层梁底露筋/);
  await person.sees('问题整改');
  await person.goBack();
  await person.goBack();
  phone.setNetwork(true);
  await person.press('恢复网络模式');
  await person.offers('文档中心');
};
