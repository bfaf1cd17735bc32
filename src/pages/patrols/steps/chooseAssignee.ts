/*
 * Opens the person chooser for a single choice, leaving out the current member, and hands the
 * result to the caller through a callback.
 */
import type { ChoosePersonParams, Person } from '#/choosers/people/chooserParams';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';

/** Lets the user choose another person to take over a step. */
export function chooseAssignee(navigation: MaybeNavigator, answer: (person: Person) => void): void {
  const { limitUser } = TenantCustomConfig.patrolInspectionCustomConfig().form;
  storage.pushNext(navigation, namedPage(EditionConfig.choosePersonPageConfig().pageName || 'ChoosePersonPage'), {
    coperationTypes: limitUser ? ['JSDW', 'SJDW', 'JLDW', 'SGDW', 'NBDW'] : [],
    multipleChoose: false,
    handsOver: true,
    showCorps: true,
    showOrgs: true,
    users: [],
    hideUsers: [{ id: storage.getMemberId() }],
    pageTitle: t('任务分派'),
    // Only a list of exactly one person is answered. For an empty list or two people nothing
    // happens, so `answer` may never run.
    callback: (people) => {
      const [person, ...others] = people;
      if (person && !others.length) answer(person);
    },
  } satisfies ChoosePersonParams);
}
