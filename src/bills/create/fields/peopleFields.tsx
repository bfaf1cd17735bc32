/*
 * Turns the firms and people of a bill into form fields, and the choices back into the ids and
 * names that are sent. Firm and responsible person depend on each other: choosing a person can set
 * the firm, and a firm chosen by the user removes a person of another firm. They find each other
 * in the form by key, so renaming 'firm', 'responsible' or 'rectification' in one place breaks the
 * link without an error. Fields wrapped in filledByPlace also follow the people who are usual at
 * the chosen place.
 */
import type { Person } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import { InspectionUnitSelectRow } from '#/forms/choices/unitRows';
import type { Field, Form } from '#/forms/engine';
import type { Unit } from '#/forms/requests';
import { viewField } from '#/forms/viewField';
import type { BillBody, BillPersonEntry } from '#/services/bills';
import type { Supporter } from '#/services/projects/api';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';
import { type FieldSource, notChosenText, requireValue } from './source';
import { filledByPlace, type UsualAt, type UsualPeople } from './usualPeople';

/**
 * Without an id the result is undefined, so that a row counts as empty instead of holding a
 * nameless choice.
 */
const named = (id?: Id, name?: string) => (id ? { id, name } : undefined);

const firmOf = ({ constructionCompanyId, constructionCompanyName }: UsualPeople) =>
  named(constructionCompanyId, constructionCompanyName);

/**
 * Keeps only the id and the name to show; title, firm and other details of a person are not sent.
 */
const entriesOf = (people: readonly Person[]): BillPersonEntry[] =>
  people.map((person) => ({ userId: person.userId, userName: nameOf(person) }));

/** The person who has to rectify the problem, with the firm, in the form that a field uses. */
export const responsibleOf = (bill: Omit<Partial<BillBody>, 'inspectionType' | 'flawLevel'>): Person[] =>
  bill.responsibleUserId
    ? [
        {
          userId: bill.responsibleUserId,
          userName: bill.responsibleUserName,
          title: bill.responsibleUserTitle,
          deptId: bill.constructionCompanyId,
          coperationName: bill.constructionCompanyName,
        },
      ]
    : [];

/** The unit for which the user inspects. */
const inspectionUnitField = ({ feature, info: { bill } }: FieldSource): Field => ({
  dataKey: 'inspectionUnit',
  props: { title: t(feature.inspector) },
  value: named(bill.inspectionCompanyId, bill.inspectionCompanyName),
  render: (field, change) => (
    <InspectionUnitSelectRow
      title={t(feature.inspector)}
      load={feature.loadInspectors}
      value={field.value as Unit | undefined}
      selectCallback={(unit, _force, isAutomatic) => change(unit, false, isAutomatic)}
    />
  ),
  // Needs a chosen unit, because taking members out of undefined would throw.
  convert: (value) => {
    const { id, name } = value as Unit;
    return { inspectionCompanyId: id, inspectionCompanyName: name };
  },
});

interface FirmOptions {
  title: string;
  /** A problem is assigned to a person of the firm. */
  hasPerson: boolean;
}

/** A bill without a defect needs no responsible person. */
const needsRectification = (form: Form): boolean =>
  Object(form.find('rectification')?.value).needRectification !== false;

/** The firm that has to rectify a problem, or that is commended. */
const firmField = ({ info, form }: FieldSource, { title, hasPerson }: FirmOptions): Field => {
  const { bill, constructionCompanies } = info;
  // Looks at the first person only, as the field holds a single one. With firm 201, a person of
  // firm 200 is removed. A person without a firm stays, and clearing the firm removes nobody.
  const dismissOthers = (firm?: Supporter) => {
    const [person] = (form.find('responsible')?.value ?? []) as Person[];
    if (firm && person?.deptId && !sameId(person.deptId, firm.id)) form.setValue('responsible', []);
  };
  return {
    dataKey: 'firm',
    pairedWith: hasPerson ? 'responsible' : undefined,
    props: { title },
    value: named(bill.constructionCompanyId, bill.constructionCompanyName),
    render: (field, change) => (
      <ChoiceRow<Supporter>
        title={title}
        showRequired
        showEmptyTip
        auto="single"
        dataList={constructionCompanies}
        value={field.value as Supporter | undefined}
        selectCallback={(firm, _force, isAutomatic) => {
          // The choice of a person then starts with the people of this firm.
          change(firm, hasPerson, isAutomatic);
          // An automatic choice must not remove a person, so this runs only for the user's own
          // choice, after the new firm is in the form.
          if (hasPerson && !isAutomatic) dismissOthers(firm);
        }}
      />
    ),
    convert: (value) => {
      const { id, name } = value as Supporter;
      return { constructionCompanyId: id, constructionCompanyName: name };
    },
    valid: (converted) => {
      // A firm is demanded only where a person is assigned, there are firms to choose from and the
      // problem has to be rectified. With an empty list the user could not meet the demand.
      const isAsked = hasPerson && constructionCompanies.length > 0 && needsRectification(form);
      return isAsked && !converted?.constructionCompanyId ? notChosenText(title) : undefined;
    },
  };
};

/** The person who has to rectify the problem. Choosing one also sets the firm. */
const responsibleField = ({ feature, info, form }: FieldSource): Field => {
  const { bill, constructionCompanies } = info;
  const { inspectionResponsibleUserName, userTypes } = feature.config().form;
  const title = inspectionResponsibleUserName.title || t('责任人');
  /** Keeps a firm that the user has chosen. The person's own firm is then shown behind the name. */
  const takeFirm = ([person]: readonly Person[] = []) => {
    // Decides only about firms that are not in the list. A listed firm of the person is set in
    // either case: with 200 listed, a person of 200 replaces a chosen 201, but a person of the
    // unlisted 300 does not. Without a new firm the form is refreshed, so that the note behind the
    // name is worked out again.
    const isFree = !form.find('firm')?.touched;
    const firm = constructionCompanies.find(({ id }) => sameId(id, person?.deptId));
    if (person?.deptId && (firm || isFree)) {
      form.setValue('firm', firm ?? { id: person.deptId, name: person.coperationName ?? person.deptName });
    } else form.refresh();
  };
  // Gives a name only if both ids are known and differ. For a person of firm 300 on a bill with
  // firm 200 it is the name of 300.
  const foreignFirm = ([person]: readonly Person[] = [], firmId: unknown) =>
    person?.deptId && firmId && !sameId(person.deptId, firmId as Id) ? person.coperationName : undefined;
  return viewField('SelectNotifyUserView', {
    dataKey: 'responsible',
    pairedWith: 'firm',
    value: responsibleOf(bill),
    props: {
      title,
      userTypes: userTypes.responsibleUsers,
      single: true,
      hasCurrentUser: true,
    },
    // Only an explicit false lifts the requirement, so a form without a rectification field still
    // asks for a person.
    convertProps: ({ props, value }, { needRectification, constructionCompanyId }) => ({
      ...props,
      nameNote: foreignFirm(value ?? [], constructionCompanyId),
      unitId: constructionCompanyId as Id,
      required: needRectification !== false,
      showStar: needRectification !== false,
    }),
    onValueChanged: (_field, people) => takeFirm(people),
    // An empty list gives undefined for all three members, so no part of an earlier person
    // remains.
    convert: ([person]) => ({
      responsibleUserId: person?.userId,
      responsibleUserName: person && nameOf(person),
      responsibleUserTitle: person?.title ?? person?.roleName,
    }),
    // Asks the form at each check and not once when the field is made, because the user can switch
    // the rectification off later.
    valid: (converted) =>
      needsRectification(form) ? requireValue('responsibleUserId', notChosenText(title))(converted) : undefined,
  });
};

interface PeopleOptions {
  title: string;
  userTypes?: string[];
  people?: readonly Person[];
  /** The message if nobody is chosen, although somebody is required. */
  needed?: string;
}

/**
 * The message also serves as the switch: with it the row is marked as required and an empty list
 * is refused, without it the list is optional.
 */
const peopleField = (dataKey: string, { title, userTypes, people = [], needed }: PeopleOptions): Field =>
  viewField('SelectNotifyUserView', {
    dataKey,
    value: people,
    props: { title, userTypes, section: true, hasCurrentUser: true, required: !!needed, showStar: !!needed },
    // The key of the field is also the name of the member in the bill, so it cannot be chosen
    // freely.
    convert: (chosen) => ({ [dataKey]: entriesOf(chosen) }),
    valid: (converted) => ((converted?.[dataKey] as unknown[])?.length ? undefined : needed),
  });

/** The firms and people of a problem or of concealed work. */
export const problemPeople = (source: FieldSource, usualAt: UsualAt): Field[] => {
  const { feature, info } = source;
  const { reviewers, notificationUsers } = info.bill;
  const { form } = feature.config();
  const { title: firmTitle } = form.inspectionConstructionCompany;
  const reviewersTitle = form.reviewers.title || t('复查人');
  return [
    filledByPlace(firmField(source, { title: firmTitle || t('责任单位'), hasPerson: true }), usualAt, firmOf),
    filledByPlace(responsibleField(source), usualAt, (people) => {
      // The usual person is taken if the form has no firm, if the place names none, or if both are
      // the same. With firm 201 in the form and 200 usual there, the result is an empty list.
      const { constructionCompanyId: usualFirm } = people;
      const firm = source.form.find('firm')?.value as Supporter | undefined;
      // The bill may have started with the firm of the last one, to which this person does not belong.
      return !firm || !usualFirm || sameId(firm.id, usualFirm) ? responsibleOf(people) : [];
    }),
    filledByPlace(
      peopleField('reviewers', {
        title: reviewersTitle,
        userTypes: form.userTypes.reviewers,
        people: reviewers,
        needed: form.reviewers.require ? notChosenText(reviewersTitle) : undefined,
      }),
      usualAt,
      (people) => people.reviewers,
    ),
    filledByPlace(
      peopleField('notificationUsers', {
        title: t('抄送人'),
        userTypes: form.userTypes.notificationUsers,
        people: notificationUsers,
      }),
      usualAt,
      (people) => people.notificationUsers,
    ),
    inspectionUnitField(source),
  ];
};

/** The firms of a good practice. */
export const practicePeople = (source: FieldSource, usualAt: UsualAt = () => undefined): Field[] => {
  const { feature, info } = source;
  const { practiceConstructionCompany, practiceNotifyAllConstructionDept } = feature.config().form;
  // Without a person the firm is not paired, may be left empty and removes nobody when it changes.
  // By default no place fills it either.
  return [
    inspectionUnitField(source),
    filledByPlace(
      firmField(source, { title: practiceConstructionCompany.title || t('表彰单位'), hasPerson: false }),
      usualAt,
      firmOf,
    ),
    {
      dataKey: 'notifyAll',
      value: Boolean(info.bill.notifyAllConstructionDept),
      render: (field, change) => (
        <ListRowSwitchItem
          title={practiceNotifyAllConstructionDept.title || t('全部施工单位')}
          switchValue={Boolean(field.value)}
          onValueChange={(notified) => change(notified)}
        />
      ),
      convert: (notifyAllConstructionDept) => ({ notifyAllConstructionDept }),
    },
  ];
};
