/*
 * Checks that finishing a measurement leaves the newest place alone.
 */
import '#/platform/testing/browserStorage';
import { lastPlace, rememberPlace } from '#/bills/lastPlace';
import { storage } from '#/core/session';
import { lastMeasurement } from './lastMeasurement';

test('after a review, the next record starts where the user was last, not where he last began a measurement', () => {
  storage.saveLastTenant('101');
  storage.saveProject('2001', '');
  lastMeasurement.set({ site: { selectedBuilding: { id: 11, name: '1号楼' } } });
  rememberPlace({ buildingId: 12, buildingName: '2号楼' });
  // `moveOn` writes through `store`, not `set`, so `rememberPlace` isn't called with building 11
  // and 12 stays the newest.
  lastMeasurement.moveOn();
  expect(lastPlace().building).toEqual({ id: 12, name: '2号楼' });
});
