import { person, phone } from '../person';

/**
 * Fills in a bill with a photo and submits it. The form starts with the last place, the catalogue with the last item.
 */
export const recordBill = async (description: string, isFirst = false) => {
  await person.press('质量检查');
  await person.sees('质检问题');
  await person.press('新建');
  await person.takePhoto();
  // Each choice opens the next one.
  if (isFirst) await person.tap('主体结构');
  await person.press('钢筋保护层');
  await person.type('现场情况描述', description);
  await person.choosePerson('责任人', '建工一公司', '李工');
  await person.choosePerson('复查人', '监理公司', '王监');
  await person.press('提交');
};

/** An inspector creates a bill with a photo that has the watermark of the site. */
export const quality = async () => {
  const description = `手机端露筋 ${phone.platform}`;
  await recordBill(description, true);
  await person.press(new RegExp(description));
  await person.sees('问题整改');
  // The photo shows what the preview showed, with the watermark on it.
  expect(phone.sent.at(-1)).toMatch(/^picture 1080x1920 of \(picture 1080x1920 of the site\)\(picture /);
  await person.goBack();
  await person.goBack();
};
