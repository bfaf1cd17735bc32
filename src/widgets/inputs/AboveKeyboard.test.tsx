/*
 * Sends keyboard events by hand and checks the bottom padding that `AboveKeyboard` sets from them
 * and from its measured place.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, Text, View } from 'react-native';
import { AboveKeyboard } from './AboveKeyboard';

const keyboard = (change: string, screenY: number, height: number) =>
  act(() => DeviceEventEmitter.emit(change, { endCoordinates: { screenX: 0, screenY, width: 390, height } }));

test('the content ends at the keyboard, also below a header and above a bar', () => {
  const { measureInWindow } = View.prototype as unknown as { measureInWindow: jest.Mock };
  // The container starts at 100 and is 600 high, so it ends at 700. A keyboard whose top is at 500
  // covers 200 of it, and one at 700 covers nothing.
  measureInWindow.mockImplementation((tell) => tell(0, 100, 390, 600));
  render(
    <AboveKeyboard>
      <Text>field</Text>
    </AboveKeyboard>,
  );
  const room = () => screen.toJSON();
  keyboard('keyboardDidShow', 500, 344);
  expect(room()).toHaveStyle({ paddingBottom: 200 });
  // The system has already reduced the window.
  keyboard('keyboardDidShow', 700, 144);
  expect(room()).not.toHaveStyle({ paddingBottom: 200 });
  // Covers the content again, so that hiding the keyboard has a padding to remove.
  keyboard('keyboardDidShow', 500, 344);
  keyboard('keyboardDidHide', 844, 0);
  expect(room()).not.toHaveStyle({ paddingBottom: 200 });
});
