import { person, phone } from '../person';
import { act, shown } from './webModule';

/** A photo from the album is uploaded to a folder of the project, and a file is opened in another app. */
export const documents = async () => {
  await person.press('文档中心');
  // The home page also has an entry with the name of the folder.
  await person.press(/^施工组织设计.pdf/);
  // A link in the document leads to an external page, which may ask for a password.
  const { source, onNavigationStateChange: go } = await shown();
  for (const url of [source.uri, 'https://login.example/']) act(() => go({ url, loading: false }));
  await person.sees('外部网页：login.example');
  await person.press('更多');
  await person.choose('下载');
  await person.press('打开文件');
  await person.goBack();
  await person.sees('外部网页：login.example');
  await person.goBack();
  await person.press(/^会议纪要/);
  await person.sees('会议纪要');
  phone.choosePhoto();
  await person.press('新建');
  await person.choose('图片');
  await person.press(/^IMG_1/);
  expect(phone.sent.at(-1)).toMatch(/^picture /);
  await person.goBack();
  await person.goBack();
  await person.type('在此文件夹中搜索', '竣工');
  await person.press(/^竣工资料.zip/);
  await person.press('下载');
  await person.press('打开文件');
  await person.goBack();
  await person.goBack();
};
