import { readServed } from '../device/packages';
import { person } from '../person';

/** The address that the current web view shows. */
export const shownAddress = async (): Promise<string> => {
  const {
    screen,
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const find = () => screen.UNSAFE_root.findAll(({ props }) => props.source?.uri?.startsWith('http'));
  await waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)?.props.source.uri;
};

/** A web module is stored on the phone, which serves it to its own web view. */
export const handbook = async () => {
  await person.press('安全手册');
  await person.sees('安全手册');
  expect(await readServed(await shownAddress())).toContain(`现场安全手册`);
  await person.goBack();
};
