import { person, phone } from '../person';

/** A member of the enterprise reports the progress of a node, and looks at the design and the news of all projects. */
export const dashboards = async () => {
  await person.logIn('zhoumin', '云栖湖一期');
  await person.press('组织');
  await person.tap('示例地产');
  await person.press(/^内控节点/);
  await person.sees('待办内控节点');
  await person.press(/^现场照片/);
  // The camera closes by itself after the only photo, so the last press of this step submits the form.
  await person.takePhoto();
  expect(phone.sent.at(-1)).toMatch(/^picture /);
  await person.sees('待办内控节点');
  await person.goBack();
  await person.tap('设计看板');
  await person.reads('128.50');
  await person.tap('资讯');
  await person.offers(/1号塔吊、2号升降机/);
  await person.logOut();
};
