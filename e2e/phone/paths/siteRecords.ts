import { person, phone } from '../person';

/** A user clocks in at the current position, and takes the temperature of a worker whose card is scanned. */
export const siteRecords = async () => {
  await person.press('项目打卡');
  await person.press('打卡');
  await person.sees('打卡记录');
  await person.goBack();
  await person.goBack();
  await person.press('体温检测');
  phone.holdUp('/userinfo?userId=8201');
  await person.press('扫一扫');
  await person.sees('人员登记信息');
  phone.holdUp();
  await person.reads('男');
  await person.press(/^地点/);
  await person.choose('东门');
  await person.type('体温', '36.6');
  await person.press('确定');
  await person.sees('人员体温检测列表');
  await person.goBack();
};
