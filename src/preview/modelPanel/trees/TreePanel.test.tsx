/*
 * Runs the panel with a real builder through taps, a simulated layout and a scroll.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { TreeBuilder } from './TreeBuilder';
import { showTreePanel } from './TreePanel';
import { modelTabs } from './tabs';

const press = (name: string, role: 'button' | 'tab' = 'button') => fireEvent.press(screen.getByRole(role, { name }));

const HEIGHT = 52;
/**
 * Builds the event with which the platform reports the position and size of a view.
 */
const laidOut = (y: number, height: number) => ({ nativeEvent: { layout: { x: 0, y, width: 300, height } } });

/** Lays out the list as a phone does, and scrolls to a row. */
const scrollTo = async (row: number) => {
  const list = screen.UNSAFE_getByType('RCTScrollView' as never);
  fireEvent(list, 'layout', laidOut(0, 4 * HEIGHT));
  const rows = list.findAll(({ type, props }) => type === ('View' as never) && props.onFocusCapture);
  for (const [index, one] of rows.entries()) fireEvent(one, 'layout', laidOut(index * HEIGHT, HEIGHT));
  fireEvent(list, 'contentSizeChange', 300, rows.length * HEIGHT);
  // Gives the list time to take in the layout before it is scrolled.
  await act(() => new Promise((done) => setTimeout(done, 100)));
  fireEvent.scroll(list, {
    nativeEvent: {
      contentOffset: { x: 0, y: row * HEIGHT },
      contentSize: { width: 300, height: rows.length * HEIGHT },
      layoutMeasurement: { width: 300, height: 4 * HEIGHT },
    },
  });
};

test('a floor opens and closes in each tab on its own, and the panel stays open when the user returns to a scrolled tab', async () => {
  const places = (kind: string) => Array.from({ length: 9 }, (_, index) => ({ id: index, name: `${kind}${index}` }));
  // Rooms and areas are separate arrays, and an open folder is remembered by its array.
  const floor = { id: 1, name: '1层', rooms: places('房间'), areas: places('核心筒') };
  const builder = new TreeBuilder('1号楼', { floorList: async () => [floor] });
  renderOverlays();
  await act(async () => showTreePanel(builder, modelTabs));
  press('房间', 'tab');
  press('1层');
  await scrollTo(5);
  press('空间', 'tab');
  // If both tabs shared one open state, this second tap would close the floor again, and the room
  // below would be missing.
  press('1层');
  press('房间', 'tab');
  // Throws if the row is missing, so it serves as the assertion.
  screen.getByRole('button', { name: '房间5' });
});
