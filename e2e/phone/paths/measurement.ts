import { person, phone } from '../person';

const act = (work: () => void) => require('@testing-library/react-native/pure').act(work);

/** An inspector measures a wall, by hand and with a meter, and saves the readings with a photo. */
export const measurement = async () => {
  await person.press('实测实量');
  await person.sees('抽检清单');
  await person.press('新建');
  await person.press(/^检查类型/);
  await person.choose('过程检查');
  for (const name of ['1号楼', '1单元', '3层', '301']) await person.choose(name);
  await person.tap('混凝土工程');
  await person.press('墙面');
  await person.choose('垂直度');
  await person.press('确定');
  await person.press('开始测量');
  await person.press('添加测量记录 垂直度');
  await person.type('测区1 1', '2');
  await person.press('蓝牙设备 未连接');
  await person.press('激光测距仪(LD-DEMO) 未连接');
  await person.offers('蓝牙设备 已连接');
  await person.enter('测区1 2');
  act(() => phone.measure('-0.003 m\n'));
  await person.finds('-3');
  // Disconnecting the meter makes it available to others.
  await person.press('蓝牙设备 已连接');
  await person.press('激光测距仪(LD-DEMO) 已连接');
  await person.press('蓝牙设备 未连接');
  await person.press('激光测距仪(LD-DEMO) 未连接');
  await person.pickPhoto();
  await person.press('保存');
  await person.sees('开始测量');
  await person.reads('现场照片');
  await person.press('实测结果');
  await person.press('提交');
  await person.sees('抽检清单');
  await person.goBack();
};
