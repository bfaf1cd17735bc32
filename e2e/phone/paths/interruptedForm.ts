import { steer } from '../../../server/testHelpers';
import { person, phone } from '../person';

/** Waits until the phone has uploaded this number of files, while the form is open. */
const sent = async (count: number) => {
  while (phone.sent.length < count) {
    await person.sees('新建质检问题');
    await new Promise(setImmediate);
  }
};

/** The system ends the client while a bill is filled in and its photo is being uploaded. */
export const interruptedForm = async () => {
  const server = steer(process.env[`${phone.platform}_SERVER`] ?? '');
  await server.delay('/pfo/v1/upload', 60_000);
  const before = phone.sent.length;
  await person.press('质量检查');
  await person.press('新建');
  await person.addPhoto();
  // The photo opens the choice for the next missing field.
  await person.offers('钢筋保护层');
  await person.goBack();
  await sent(before + 1);
  person.close();

  await server.clearFaults();
  await person.reopen();
  await person.press('恢复');
  await sent(before + 2);
  const [first, again] = phone.sent.slice(before);
  expect(first).toContain('from the album');
  expect(again).toBe(first);

  await person.goBack();
  await person.press('放弃新建');
};
