import { installMeeting } from '../device/meeting';
import { person } from '../person';

/** The user joins a meeting without other members. Leaving it switches the microphone off. */
export const meeting = async () => {
  const media = installMeeting();
  await person.press('远程巡检');
  await person.sees('远程巡检待办');
  await person.press('进入巡检会议');
  await person.reads(/^等待现场画面/);
  await person.press('开麦');
  await person.offers('静音');
  expect(media.countOpen()).toBe(1);
  await person.press('离开');
  const {
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  await waitFor(() => expect(media.countOpen()).toBe(0));
  await person.goBack();
};
