import { person, phone } from '../person';

/** A user gives a project another picture, which is cropped from a photo. */
export const projectSetup = async () => {
  await person.logIn('chenxi', '云杉里');
  await person.press('项目');
  await person.press('项目中心');
  await person.press('编辑 云杉里');
  await person.sees('项目设置');
  await person.press(/^云杉里/);
  await person.sees('项目详情');
  await person.press(/^云杉里/);
  await person.press('更换图片');
  phone.choosePhoto();
  await person.choose('从相册选择');
  await person.press('放大');
  await person.press('确定');
  await person.sees('项目详情');
  // The picture has the aspect ratio of the frame, not of the photo.
  const [, width, height] = /^picture (\d+)x(\d+)/.exec(String(phone.sent.at(-1))) ?? [];
  expect(Number(width) / Number(height)).toBeCloseTo(16 / 9, 1);
  for (let page = 0; page < 3; page += 1) await person.goBack();
  await person.logOut();
};
