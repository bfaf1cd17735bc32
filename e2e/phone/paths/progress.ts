import { person, phone } from '../person';

/** An inspector reports the progress of a floor with a photo. */
export const progress = async () => {
  const description = `手机端绑扎 ${phone.platform}`;
  await person.press('形象进度');
  await person.tap('填报记录');
  await person.press('新建');
  await person.takePhoto();
  await person.type('进度描述', description);
  await person.press(/^进度状态/);
  await person.choose('进行中');
  await person.press(/^检查项/);
  await person.press('主体');
  await person.press(/^楼栋楼层/);
  await person.press('22层');
  await person.press('提交');
  await person.press(new RegExp(description));
  await person.reads('1号楼_22层');
  await person.goBack();
  await person.goBack();
};
