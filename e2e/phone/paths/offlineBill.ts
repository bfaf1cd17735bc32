import { person, phone } from '../person';
import { recordBill } from './quality';

/** An inspector records a bill offline, and the system ends the client before the bill is sent. */
export const offlineBill = async () => {
  const description = `地下室渗水 ${phone.platform}`;
  const before = phone.sent.length;
  await person.press('离线设置');
  // Everything is downloaded.
  await person.reads(/^(\d+) \/ \1$/);
  await person.press('切换到离线模式');
  await person.press(/^(确认|直接切换)$/);
  await person.reads(/^离线待办/);
  phone.setNetwork(false);
  await recordBill(description);
  await person.reads(/^已存入待同步单据/);
  person.close();

  await person.reopen();
  await person.reads(/^离线待办/);
  expect(phone.sent).toHaveLength(before);
  phone.setNetwork(true);
  await person.press('离线模式切换');
  await person.press('确认');
  await person.press('是');
  await person.press('待同步单据');
  await person.tap('已同步');
  await person.reads(new RegExp(description));
  await person.goBack();
  // The photo has survived the end of the client.
  expect(phone.sent.slice(before)).toEqual([expect.stringMatching(/^picture 1080x1920 of /)]);
  await person.press('质量检查');
  await person.press(new RegExp(description));
  await person.sees('问题整改');
  await person.goBack();
  await person.goBack();
};
