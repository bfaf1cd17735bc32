/*
 * Renders the two button types under fake timers and checks which taps arrive, how the corners are
 * rounded and which labels appear. The tap test depends on the order of its presses and on the
 * clock, which moves only when the test advances it. The other tests use a new rendering for each
 * case.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { ActionButton } from '../buttons/ActionButton';
import { StatusActionButton } from '../buttons/StatusActionButton';

beforeEach(() => jest.useFakeTimers());
// Pending timers run while the fake clock is still installed, because they would be lost after the
// switch to real timers.
afterEach(() => {
  jest.runOnlyPendingTimers();
  jest.useRealTimers();
});

/**
 * Passed as `isDisabled`, where false means that the button can be pressed, and as an `onClick`
 * that does nothing.
 */
const enabled = () => false;

test('buttons of one type accept one tap in 600 ms between them', () => {
  const presses: string[] = [];
  const press = (text: string) => fireEvent.press(screen.getByText(text));
  const note = (text: string) => () => presses.push(text);
  render(
    <>
      <ActionButton text="A" isDisabled={enabled} onPress={note('A')} />
      <ActionButton text="B" isDisabled={enabled} onPress={note('B')} />
      <StatusActionButton text="C" onClick={note('C')} />
      <StatusActionButton text="D" disabledCallOnce onClick={note('D')} />
      <StatusActionButton text="E" callOnce onClick={note('E')} />
    </>,
  );
  // At 0 ms A is accepted. At 300 ms A and B fall into the pause of their type, while C belongs to
  // another type. D has no pause, so both taps count, and E has its own, so one does. At 600 ms B
  // is accepted again.
  press('A');
  jest.advanceTimersByTime(300);
  press('A');
  press('B');
  press('C');
  press('D');
  press('D');
  press('E');
  press('E');
  expect(presses).toEqual(['A', 'C', 'D', 'D', 'E']);
  // The ignored taps have not extended the pause.
  jest.advanceTimersByTime(300);
  press('B');
  expect(presses.at(-1)).toBe('B');
});

test('a disabled button does nothing', () => {
  const onPress = jest.fn();
  render(<ActionButton text="提交" isDisabled={() => true} onPress={onPress} />);
  fireEvent.press(screen.getByText('提交'));
  expect(onPress).not.toHaveBeenCalled();
});

// Without a style the radius comes from the base style. With a style but no height it is half of
// `size.buttonSmall`, and a height of 44 gives 22. A percentage cannot be halved into points, so
// it gives 0. The given style comes last in the list, so its own radius of 4 wins over 22.
test.each([
  [undefined, 15],
  [{ backgroundColor: 'red' }, 15],
  [{ height: 44 }, 22],
  [{ height: '50%' as const }, 0],
  [{ height: 44, borderRadius: 4 }, 4],
])('style %j rounds the corners by %d', (style, radius) => {
  render(<StatusActionButton text="整改" style={style} onClick={enabled} />);
  expect(StyleSheet.flatten(screen.getByRole('button').props.style).borderRadius).toBe(radius);
});

// 0 and an empty text are falsy, so no text element is created for them. Without `onClick` this
// also covers the static form of the button.
test.each<[string, React.ReactNode | (() => React.ReactNode), number]>([
  ['a text', '整改', 1],
  ['a function', () => '整改', 1],
  ['the number 0', 0, 0],
  ['an empty text', '', 0],
])('the label of %s', (_name, text, shown) => {
  render(<StatusActionButton text={text} />);
  expect(screen.queryAllByText(/./)).toHaveLength(shown);
});
