/*
 * Checks the buttons that billActions offers for a state, a person's rights and their part in the
 * bill, then the buttons for a change that still waits to be sent. The last test covers
 * submitDraft when the user changes during the load. The tests set the user, project and rights in
 * the shared `storage`, from which the code under test learns who is asking.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { saveCacheForm } from '#/offline/waitingForms';
import { quality } from '#/pages/quality/settings/quality';
import type { BillInfo } from '#/services/bills';
import { billActions } from './billActions';
import { submitDraft } from './submitDraft';

/**
 * The ids tie these people to `bill`: 31 created it, 41 must rectify it and 51 reviews it. 32 and
 * 42 hold the same rights as 31 and 41, so a different result for them comes from identity alone.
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
 * Ids occur here as numbers and as strings, while the tenant is saved as a string. The rows for 31
 * and '41' therefore also check that isMe matches both forms.
 */
const bill: BillInfo = {
  id: 9001,
  inspectionType: 'inspection',
  qcState: 'unrectified',
  creatorId: 31,
  responsibleUserId: '41',
  reviewers: [{ userId: 51, userName: '王监', reviewed: false }],
};
const reviewed = { reviewers: [{ userId: 51, reviewed: true }] };
/**
 * The manager is neither creator nor reviewer of `bill`, so in this row the review button can come
 * only from this assignment.
 */
const handedOn = { reviewAssignmentUsers: [{ userIdTo: 3001 }] };

// The last column overrides fields of `bill`. With creatorId 3001 the manager may review as
// creator, but multiReview: true takes that away and leaves only '删除'. A staged bill gives the
// manager nothing in a list, because the draft is not their own.
test.each<[state: string, person: Person, buttons: string[], more?: Partial<BillInfo>]>([
  ['staged', 'inspector', ['删除', '提交']],
  ['staged', 'otherInspector', []],
  ['staged', 'manager', []],
  ['unrectified', 'inspector', []],
  ['unrectified', 'responsible', ['整改']],
  ['unrectified', 'colleague', []],
  ['unrectified', 'colleague', ['整改'], { isRectificationAssignment: true }],
  ['unrectified', 'reviewer', []],
  ['unrectified', 'manager', ['删除']],
  ['delayed', 'responsible', ['整改']],
  ['unreviewed', 'responsible', []],
  ['unreviewed', 'reviewer', ['复查']],
  ['unreviewed', 'reviewer', [], reviewed],
  ['unreviewed', 'manager', ['删除', '复查'], handedOn],
  ['unreviewed', 'manager', ['删除', '复查'], { creatorId: 3001 }],
  ['unreviewed', 'manager', ['删除'], { creatorId: 3001, multiReview: true }],
  ['delayedUnreviewed', 'reviewer', ['复查']],
  ['reviewed', 'responsible', []],
  ['reviewed', 'manager', ['删除']],
])('a bill in state %s offers the %s the actions %j', (qcState, person, buttons, ...[more]) => {
  const { id, rights } = people[person];
  // Rights of the previous row would otherwise remain and could add buttons.
  storage.resetStorageData();
  storage.saveProject('2001', '滨江花园一期');
  storage.saveTenant(String(id));
  for (const [code, held] of Object.entries(rights)) storage.setActionRights(code, [...held], false);
  expect(billActions(quality, { ...bill, qcState, ...more }).map(({ text }) => text)).toEqual(buttons);
});

test('on the page of a draft, users with the right to delete everything can delete it', () => {
  const { id, rights } = people.manager;
  storage.saveTenant(String(id));
  for (const [code, held] of Object.entries(rights)) storage.setActionRights(code, [...held], false);
  // Passing `remove` marks the call as coming from a page, which skips the check for the user's
  // own draft. Submitting stays hidden because 31 created the bill.
  const onPage = { remove: () => undefined };
  expect(billActions(quality, { ...bill, qcState: 'staged' }, onPage).map(({ text }) => text)).toEqual(['删除']);
});

test.each([
  ['DELETE', '撤销删除', '是否撤销删除？'],
  ['PUT', '撤销', '是否撤销待同步的内容？'],
])('withdrawing a waiting %s says that the bill itself stays', async (method, text, title) => {
  storage.resetStorageData();
  storage.saveProject(method, '滨江花园一期');
  await saveCacheForm({ url: '/quality/2001/qualityInventory/9001', method, formId: 9001, dataType: 'quality' });
  // toMatchObject also compares the length of an array, so the waiting action must replace the
  // usual ones, not join them.
  expect(billActions(quality, bill)).toMatchObject([{ text, question: { title } }]);
});

test('a draft that is still being loaded when its user logs out is not submitted by the next one', async () => {
  storage.saveLoginToken('token', 1);
  const editSubmit = jest.spyOn(quality.requests, 'editSubmit');
  // The user changes inside the load, after submitDraft has noted its place and before it has
  // anything to send.
  const loadBill = async () => {
    storage.saveLoginToken('next', 2);
    return { inspectionInfo: bill, progressInfos: [] };
  };
  await submitDraft({ ...quality, loadBill }, bill);
  expect(editSubmit).not.toHaveBeenCalled();
});
