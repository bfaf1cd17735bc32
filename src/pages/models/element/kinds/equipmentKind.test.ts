/*
 * Runs the equipment kind against a local server to check that two sorts of records on one element
 * become dots with the right states and detail pages. The session and the project have to be set
 * before the delivery is committed and the dots are loaded.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/materials') as typeof import('#/services/materials')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./equipmentKind') as typeof import('./equipmentKind')),
}));

test('an element shows both deliveries and older entry records, and each opens its own page', async () => {
  await client.openSession('ligong', await server.login('ligong'));
  await client.changeTenantAndProject('101', '2001', true);
  const place = { kdocFileId: 'F1', elementId: 'E11' };
  const people = { acceptanceUserName: '李工', supervisorUserId: 51, ownerUserIds: [31] };
  // This delivery supplies the second dot expected below; the first comes from a record that the
  // server already holds.
  await client.commitFacilityAcceptance('2001', { ...place, ...people, segmentId: '1', facilityId: 'd1' });
  const dots = (await client.equipmentKind.loadDots?.({ docType: 1, fileId: 'F1', call: jest.fn() })) ?? [];
  // The file may have dots on other elements, so keep those of E11.
  const here = dots.filter(({ elementId }) => elementId === place.elementId);
  expect(here.map(({ qcState }) => qcState)).toEqual(['notStandard', 'unreviewed']);
  // The replaced function records the page names without navigating, and the calls follow the
  // order of the dots.
  const opened = jest.spyOn(client.storage, 'pushNext').mockImplementation();
  for (const dot of here) client.equipmentKind.actions?.(dot)[0]?.onPress();
  expect(opened.mock.calls.map(([, page]) => page)).toEqual(['EquipmentDetailPage', 'FacilityDetailPage']);
});
