import { person, phone } from '../person';

/** An inspector records a finding of a company patrol with a photo, and opens it again. */
export const patrol = async () => {
  const description = `手机端裸土 ${phone.platform}`;
  await person.press('公司巡检');
  await person.press('新建');
  await person.choose('其他巡检');
  await person.takePhoto();
  // The photo opens the choice for the next missing field, and so does each choice.
  await person.choose('文明施工');
  await person.type('问题描述', description);
  await person.press('整改期限 增加');
  await person.press('提交');
  await person.press(new RegExp(`^${description}`));
  await person.sees('其他巡检详情');
  await person.reads('一标段');
  await person.goBack();
  await person.goBack();
};
