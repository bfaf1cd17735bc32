/*
 * Checks which buttons a bill's card offers, by state, person and special circumstances. Each row
 * signs a person in through the shared `storage`, lays its changes over one base bill and compares
 * the result of `actionsOf` under the quality rules. The order of the expected buttons counts too.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import type { BillInfo } from '#/services/bills';
import { quality } from '../../../quality/settings/quality';
import { actionsOf, billRules } from './cardActions';

/**
 * The responsible and the colleague hold equal rights, as do the two inspectors, so differences
 * between them come from the bill alone.
 */
const people = {
  inspector: { id: 31, rights: { Quality_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] } },
  otherInspector: { id: 32, rights: { Quality_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] } },
  responsible: { id: 41, rights: { Quality_Check: ['BrowseAll'], Quality_Rectification: ['ModifyGrant'] } },
  colleague: { id: 42, rights: { Quality_Check: ['BrowseAll'], Quality_Rectification: ['ModifyGrant'] } },
  reviewer: { id: 51, rights: { Quality_Check: ['BrowseAll'], Quality_Risk: ['ModifySelf'] } },
  manager: {
    id: 3001,
    rights: {
      Quality_Check: ['ModifyAll', 'DeleteAll'],
      Quality_Rectification: ['ModifyGrant'],
      Quality_Risk: ['ModifySelf'],
    },
  },
} as const;
type Person = keyof typeof people;

/**
 * Ids appear as text and as numbers, so the rules have to match '41' with 41.
 */
const bill: BillInfo = {
  id: 9001,
  inspectionType: 'inspection',
  qcState: 'unrectified',
  creatorId: 31,
  responsibleUserId: '41',
  reviewers: [{ userId: 51, userName: '王监', reviewed: false }],
};
/**
 * Replaces the whole list of reviewers; person 51 has then finished, and the review button goes
 * away.
 */
const reviewed = { reviewers: [{ userId: 51, reviewed: true }] };
const handedOn = { reviewAssignmentUsers: [{ userIdTo: 3001 }] };

// A row without a fourth entry uses the base bill with only its state changed. The manager who
// created the bill may review it, but not once `multiReview` is set: ['review', 'delete'] shrinks
// to ['delete'].
test.each<[state: string, person: Person, buttons: string[], more?: Partial<BillInfo>]>([
  ['staged', 'inspector', ['submit', 'delete']],
  ['staged', 'otherInspector', []],
  ['staged', 'manager', []],
  ['unrectified', 'inspector', []],
  ['unrectified', 'responsible', ['rectify']],
  ['unrectified', 'colleague', []],
  ['unrectified', 'colleague', ['rectify'], { isRectificationAssignment: true }],
  ['unrectified', 'reviewer', []],
  ['unrectified', 'manager', ['delete']],
  ['delayed', 'responsible', ['rectify']],
  ['unreviewed', 'responsible', []],
  ['unreviewed', 'reviewer', ['review']],
  ['unreviewed', 'reviewer', [], reviewed],
  ['unreviewed', 'manager', ['review', 'delete'], handedOn],
  ['unreviewed', 'manager', ['review', 'delete'], { creatorId: 3001 }],
  ['unreviewed', 'manager', ['delete'], { creatorId: 3001, multiReview: true }],
  ['delayedUnreviewed', 'reviewer', ['review']],
  ['reviewed', 'responsible', []],
  ['reviewed', 'manager', ['delete']],
])('a bill in state %s shows the %s %j', (qcState, person, buttons, ...[more]) => {
  const { id, rights } = people[person];
  // Clears the rights of the row before; otherwise a reviewer could keep the manager's right to
  // delete.
  storage.resetStorageData();
  storage.saveProject('2001', '滨江花园一期');
  storage.saveTenant(String(id));
  for (const [code, held] of Object.entries(rights)) storage.setActionRights(code, [...held], false);
  expect(actionsOf({ ...bill, qcState, ...more }, billRules(quality))).toEqual(buttons);
});
