import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { closeAllOverlays, currentOverlays } from '#/widgets/overlay/stack';
import { chooseSite } from './chooseSite';

test.each([
  ['stays on the page', 'FormPage', 1],
  ['has left the page', 'ListPage', 0],
])('a panel whose buildings load slowly opens only if the user %s', async (_what, page, panels) => {
  storage.currentRouteName = 'FormPage';
  let load: (buildings: { id: number; name: string }[]) => void = jest.fn();
  const buildings = new Promise<{ id: number; name: string }[]>((resolve) => {
    load = resolve;
  });
  const onLeave = jest.fn();
  const opened = chooseSite({ buildings, onDone: jest.fn(), onLeave });
  storage.currentRouteName = page;
  load([{ id: 11, name: '1号楼' }]);
  await opened;
  expect(currentOverlays()).toHaveLength(panels);
  expect(onLeave).toHaveBeenCalledTimes(1 - panels);
  closeAllOverlays();
});
