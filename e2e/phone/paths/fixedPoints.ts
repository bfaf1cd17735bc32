import { person, phone } from '../person';

/** A patroller scans the code of a point. The photo of the scan becomes part of the record. */
export const fixedPoints = async () => {
  phone.holdUp('/fixpoint?projectId=2001&pointId=8102');
  await person.press('定点巡视');
  await person.press('更多');
  await person.choose('临时巡视');
  await person.reads('2号塔吊');
  phone.holdUp();
  await person.press('查看照片');
  await person.goBack();
  await person.type('现场情况描述', '塔吊基础无积水');
  await person.press('正常');
  await person.press('确认');
  await person.reads('巡视结果提交成功');
  expect(phone.sent.at(-1)).toBe('picture 800x1422 of the site');
  await person.press('完成');
  await person.goBack();
};
