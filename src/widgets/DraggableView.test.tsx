/*
 * Checks that a position survives unmounting under its own key, and that unreadable stored text
 * gives way to `initPosition`.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useViewPosition, ViewPositionProvider } from '#/core/viewPosition';
import { loadViewPositionKey } from '#/core/viewPosition/ViewPositionProvider';
import { setItem } from '#/platform/storage/keyValue';

function Place() {
  const { position, setPosition } = useViewPosition();
  return <Text onPress={() => setPosition({ x: 3, y: position.y - 10 })}>{JSON.stringify(position)}</Text>;
}

const show = async (dataKey: string) => {
  render(
    <ViewPositionProvider dataKey={dataKey} initPosition={{ x: 0, y: 5 }}>
      <Place />
    </ViewPositionProvider>,
  );
  // Lets promises that are already pending settle, so that a stored position can arrive before the
  // test looks for it.
  await act(async () => undefined);
};

test('each floating view returns to its own position, and an invalid stored position is ignored', async () => {
  await setItem(loadViewPositionKey('one'), '{"x":1,"y":-40}');
  await show('one');
  // The tap sets x to 3 and takes 10 from y: -40 becomes -50.
  await act(async () => fireEvent.press(screen.getByText('{"x":1,"y":-40}')));
  // Discards the React state, so the next `show` has to get the position from storage.
  screen.unmount();
  await show('one');
  expect(screen.getByText('{"x":3,"y":-50}')).toBeTruthy();
  screen.unmount();

  await setItem(loadViewPositionKey('broken'), 'no place');
  await show('broken');
  expect(screen.getByText('{"x":0,"y":5}')).toBeTruthy();
});
