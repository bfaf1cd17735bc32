import { person, phone } from '../person';

/** Android ends the client while the user selects a photo for a bill. */
export const lostPhoto = async () => {
  if (phone.platform !== 'android') return;
  await person.press('质量检查');
  await person.press('新建');
  await person.type('现场情况描述', '相机打开时被关闭');
  person.close();
  phone.choosePhoto();
  await person.reopen();
  await person.press('恢复');
  await person.press('查看照片');
  await person.goBack();
  await person.goBack();
  await person.press('放弃新建');
};
