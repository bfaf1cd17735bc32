import { filledByPlace, responsibleOf, type UsualPeople } from '#/bills/create';
import type { Person } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Field, Values } from '#/forms/engine';
import type { FirmMember, Unit } from '#/forms/requests';
import { viewField } from '#/forms/viewField';
import type { PatrolSource } from './source';

/** The tenant can limit the choice of people to the user's own unit. */
const isLimited = () => Boolean(TenantCustomConfig.patrolInspectionCustomConfig().form.limitUser);

const needed = { required: true, showStar: true };

const options = () => ({ search: EditionConfig.actionSheetNeedSearch() });

/** The unit for which the user inspects. */
export const inspectionUnitField = ({ bill }: PatrolSource): Field => {
  const { inspectionCompanyId: id, inspectionCompanyName: name } = bill;
  return viewField(isLimited() ? 'CompanySelectView' : 'SelectOrgsView', {
    dataKey: 'company',
    value: id ? { id, name: name ?? '' } : undefined,
    props: { ...needed, title: t('检查单位'), options: options(), isRemembered: bill.id === undefined },
    convert: (unit: Unit) =>
      unit.id ? { inspectionCompanyId: unit.dataId ?? unit.id, inspectionCompanyName: unit.name } : null,
  });
};

/** The responsible person, with the firm that they represent on the record. */
const responsible = ({ userId, title, ...person }: Person & FirmMember): Values | null =>
  userId
    ? {
        responsibleUserId: userId,
        responsibleUserName: nameOf(person),
        ...(title && { responsibleUserTitle: title }),
        constructionCompanyId: person.deptId ?? person.coperationCorpId,
        constructionCompanyName: person.coperationName || person.deptName || '内部单位',
      }
    : null;

/** The responsible person represents a firm. Without one, the field counts as empty. */
const withFirm = (people: UsualPeople): Person[] => (people.constructionCompanyId ? responsibleOf(people) : []);

/** The responsible person in the form that the list of the user's own unit uses. */
const ownStaffOf = (people: UsualPeople): FirmMember | undefined => {
  const [person] = withFirm(people);
  return person && ({ ...person, name: nameOf(person), coperationCorpId: person.deptId } as FirmMember);
};

interface PersonOptions {
  title?: string;
  /** Only offers people from firms with these roles in the project. */
  userTypes?: readonly string[];
}

/** The person who has to rectify the finding. */
export const responsibleField = (
  source: PatrolSource,
  { title = t('责任人'), userTypes }: PersonOptions = {},
): Field => {
  const dataKey = 'responsibleUser';
  const follow = (field: Field, read: (people: UsualPeople) => unknown) => filledByPlace(field, source.usualAt, read);
  if (isLimited() && !userTypes) {
    const field = viewField('ResponsibleUserSelectView', {
      dataKey,
      value: ownStaffOf(source.bill),
      props: { ...needed, title, options: options() },
      convert: responsible,
    });
    return follow(field, ownStaffOf);
  }
  const field = viewField(userTypes ? 'SelectReviewersView' : 'SelectOrgUsersView', {
    dataKey,
    value: withFirm(source.bill),
    props: userTypes
      ? { ...needed, title, single: true, section: true, userTypes }
      : { ...needed, title, single: true, fullTitle: true, coperationTypes: [] },
    convert: ([person]: readonly Person[]) => (person ? responsible(person) : null),
  });
  return follow(field, withFirm);
};

const people = (dataKey: 'reviewers' | 'notificationUsers', title: string, { bill, usualAt }: PatrolSource): Field => {
  const field = viewField('SelectOrgUsersView', {
    dataKey,
    value: bill[dataKey] ?? [],
    props: { title, fullTitle: true, ...(!isLimited() && { coperationTypes: [] }) },
    convert: (chosen) => ({
      [dataKey]: chosen.length ? chosen.map((person) => ({ ...person, userName: nameOf(person) })) : null,
    }),
  });
  return filledByPlace(field, usualAt, (usual) => usual[dataKey]);
};

/** The people who review the rectification, and those who are only notified. */
export const otherPeople = (source: PatrolSource): Field[] => [
  people('reviewers', t('复查人'), source),
  people('notificationUsers', t('抄送人'), source),
];
