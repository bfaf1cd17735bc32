/*
 * Lets the user pick one person to take over a rectification or a review. The tenant's user types
 * decide between two pages: the one that unfolds organisations, or the plain user list. Both use
 * the same rule from `mayBeAssigned` and hand their selection to `take`, which brings it into one
 * shape for the caller's `answer`. Nothing is sent here.
 */
import type { ChoosePersonParams, Person, UserListItem } from '#/choosers/people/chooserParams';
import { CREATE_TYPE_RECTIFY } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { namedPage } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import type { BillInfo, BillPersonEntry } from '#/services/bills';
import type { BillFeature, FollowUpStep } from '..';

/**
 * A marker among the user types, not a type to search for. With `['SGDW', 'ORG']` the page for
 * organisations opens and gets only `['SGDW']`.
 */
const ORGANISATIONS = 'ORG';

/** The people to whom the step is already assigned. */
export const assigneesOf = (step: FollowUpStep, bill: BillInfo): BillPersonEntry[] =>
  ((step === CREATE_TYPE_RECTIFY ? bill.assignmentUsers : bill.reviewAssignmentUsers) ?? []).filter(
    ({ userNameTo }) => userNameTo,
  );

/**
 * Entries and persons carry their id under different names, so each side has a fallback: an entry
 * with only `userIdTo: 5` matches a person with only `id: 5`.
 */
const names = (people: readonly BillPersonEntry[] = [], { userId, id }: Person) =>
  people.some((one) => sameId(one.userId ?? one.userIdTo, userId ?? id));

/** A rectification stays within the responsible firm. A review can go to anybody who has no part in the bill yet. */
const mayBeAssigned =
  (step: FollowUpStep, bill: BillInfo) =>
  (person: Person): boolean => {
    // Applies to both steps: nobody can be given a step that is already assigned to them.
    if (names(assigneesOf(step, bill), person)) return false;
    const memberId = person.userId ?? person.id;
    if (step === CREATE_TYPE_RECTIFY) {
      const unit = person.deptId ?? person.coperationCorpId;
      // The unit is the person's `deptId`, or `coperationCorpId` without one. The responsible user
      // is excluded, since the step is theirs already.
      return sameId(unit, bill.constructionCompanyId) && !sameId(memberId, bill.responsibleUserId);
    }
    // Neither the creator of the bill nor one of its reviewers can be chosen.
    return !sameId(memberId, bill.creatorId) && !names(bill.reviewers, person);
  };

/** The user chooses another person to take over the step. */
export function chooseAssignee(
  feature: BillFeature,
  step: FollowUpStep,
  bill: BillInfo,
  navigation: Navigator,
  answer: (person: { userId?: Person['id']; userName?: string }) => void,
): void {
  const isRectification = step === CREATE_TYPE_RECTIFY;
  // The defaults apply only where the tenant has set nothing; a configured empty list stays empty.
  const { assignmentUsers = ['SGDW'], reviewers = ['NBDW', 'JLDW'] } = feature.config().form.userTypes;
  const unitTypes = isRectification ? assignmentUsers : reviewers;
  // The pages return an array even for a single choice. If it is empty, `answer` is not called and
  // nothing is assigned.
  const take = ([person]: Person[]) => {
    if (person) answer({ userId: person.userId ?? person.id, userName: person.userName ?? person.name });
  };
  const filter = mayBeAssigned(step, bill);
  // The list page expects persons, so the stored entries are converted, with id and name under
  // both of the keys that persons use.
  const chosen = assigneesOf(step, bill).map(({ userIdTo, userNameTo }) => ({
    userId: userIdTo,
    id: userIdTo,
    userName: userNameTo,
    name: userNameTo,
  }));

  if (unitTypes.includes(ORGANISATIONS)) {
    const page = namedPage(EditionConfig.choosePersonPageConfig().unfoldPageName || 'ChoosePersonPageUnfold');
    storage.pushNext(navigation, page, {
      pageTitle: t('选择人员'),
      coperationTypes: unitTypes.filter((type) => type !== ORGANISATIONS),
      multipleChoose: false,
      handsOver: true,
      showCorps: !isRectification,
      showOrgs: true,
      hideGroup: isRectification,
      hideUsers: [],
      filter,
      callback: take,
    } satisfies ChoosePersonParams);
    return;
  }
  // The current assignees and the user are passed as already selected. The filter rejects them
  // too, so they cannot be the answer.
  const item: UserListItem = {
    selectedUsers: [...chosen, { userId: storage.getMemberId() }],
    onUserSelected: take,
    userTypes: unitTypes,
    single: true,
    handsOver: true,
    section: !isRectification,
    // `mayBeAssigned` does not know who is logged in, so the user is excluded here.
    filter: (person, isCurrentUser) => !isCurrentUser && filter(person),
  };
  storage.pushNext(navigation, 'UserListPage', { item });
}
