/*
 * Builds the fields for rectifying a failed bill: the deadline with its switch, the responsible
 * firm and one of its people. The switch steers the other two, which are visible and required only
 * while it is on. The person depends on the firm and is emptied when another one is chosen. Each
 * field converts its value into the property names of the bill. A firm and person kept for the
 * project are proposed if the bill has no firm yet.
 */
import { deadlineSettings } from '#/bills/create';
import { type Time, toDate } from '#/core/date';
import { dayFromToday, daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import type { Field, Form, Values } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import type { MeasurementInfo } from '#/services/measurement';
import { getPersonList, getSupporters } from '#/services/projects';
import { Toast } from '#/widgets/overlay/Toast';

interface Unit {
  id: Id;
  name?: string;
  /** The id of the firm in the project, with which its people are loaded. */
  coperationId?: Id;
}

interface Person {
  userId: Id;
  name?: string;
  title?: string;
}

/** The earliest possible deadline. */
const firstDay = () => dayFromToday(deadlineSettings().configDateScope.dayOffset === 0 ? 1 : 0);

/**
 * The text is also the mark of this problem: the deadline field returns it and showMissing finds
 * it by comparison, so both have to take it from here.
 */
const pastDeadline = () => t('整改期限不能早于当前日期！');

/** Shows which values are missing, or that the deadline is in the past. */
export const showMissing = (problems: readonly string[]): void =>
  Toast.info(
    problems.find((one) => one === pastDeadline()) ?? t('您还未选择{{names}}!', { names: problems.join('、') }),
    2,
  );

/** Whether a rectification is needed, and its deadline. */
export const deadlineField = (needRectification: boolean, date?: Time): Field =>
  viewField('RectificationDateView', {
    dataKey: 'deadline',
    value: { needRectification, date: date || firstDay() },
    props: { ...deadlineSettings(), hideSwitch: false, disableFlawLevel: true, showStar: true, forceUpdate: true },
    // With the switch off, the deadline becomes null even if a date is still chosen. A date that
    // can't be read becomes null too, which is reported as missing while the switch is on.
    convert: (value) => ({
      needRectification: Boolean(value.needRectification),
      lastRectificationDate: (value.needRectification && toDate(value.date)?.getTime()) || null,
    }),
    // A missing deadline returns the name of the field, which showMissing puts into its list,
    // while a past one returns a whole sentence. Today is 0 days away and passes; yesterday gives
    // -1 and is refused.
    valid: (converted) => {
      if (!converted?.needRectification) return undefined;
      const { lastRectificationDate: deadline } = converted;
      if (!deadline) return t('整改时间');
      return daysFromToday(deadline as Time) < 0 ? pastDeadline() : undefined;
    },
  });

/**
 * Takes the values given to checkVisible as well as the deadline field's own value, since both
 * contain needRectification.
 */
const isNeeded = ({ needRectification }: { needRectification?: unknown }) => Boolean(needRectification);

type Responsible = Pick<
  MeasurementInfo,
  | 'constructionCompanyId'
  | 'constructionCompanyName'
  | 'responsibleUserId'
  | 'responsibleUserName'
  | 'responsibleUserTitle'
>;

const KEY = 'measurementResponsible';

/** The responsible firm and person of the last bill, who are usually responsible for the next one too. */
export const lastResponsible = {
  get: () => LocalDataCacheProject.getProjectData<Responsible>(KEY, {}),
  set: (values: Values): void => {
    const { constructionCompanyId, constructionCompanyName, ...person } = values as Responsible;
    const { responsibleUserId, responsibleUserName, responsibleUserTitle } = person;
    // Without a firm, nothing is written, so the former proposal stays.
    if (!constructionCompanyId) return;
    const firm = { constructionCompanyId, constructionCompanyName };
    // The form's values also contain the deadline and the switch. Only these five are stored, so
    // that they don't reach the next bill.
    LocalDataCacheProject.setProjectData(KEY, {
      ...firm,
      responsibleUserId,
      responsibleUserName,
      responsibleUserTitle,
    });
  },
};

/** The responsible firm, and one of its people. */
const unitFields = (form: Form, bill: MeasurementInfo): Field[] => {
  // Firm and person come from the same source. If the bill has a firm but no person, the person
  // stays empty, because the remembered one may belong to another firm.
  const isRemembered = !bill.constructionCompanyId;
  const responsible = isRemembered ? lastResponsible.get() : bill;
  const { constructionCompanyId, constructionCompanyName, responsibleUserId, responsibleUserName } = responsible;
  // A function, because the switch can change after the fields were made; the same holds for the
  // unit below.
  const isAsked = () => isNeeded(form.find('deadline')?.value ?? {});
  const unitOf = () => form.find('unit')?.value as Unit | undefined;
  /** A stored bill contains the firm without its id in the project, so look it up. */
  const loadPeople = async (): Promise<Person[]> => {
    const chosen = unitOf();
    if (!chosen) return [];
    const units = chosen.coperationId ? [chosen] : ((await getSupporters(storage.loadProject())) as Unit[]);
    // If the firm isn't in the project's list, or has no id there, the result is an empty list of
    // people and not an error.
    const unit = units.find(({ id }) => sameId(id, chosen.id));
    return unit?.coperationId ? await getPersonList(storage.loadProject(), unit.coperationId) : [];
  };
  return [
    {
      dataKey: 'unit',
      props: { title: t('责任单位') },
      value: constructionCompanyId ? { id: constructionCompanyId, name: constructionCompanyName } : undefined,
      checkVisible: isNeeded,
      render: (field, change) => (
        <ChoiceRow
          title={t('责任单位')}
          showStar
          placeholder={t('必填项，请选择')}
          isRemembered={isRemembered}
          load={() => getSupporters(storage.loadProject()) as Promise<Unit[]>}
          value={field.value as Unit | undefined}
          selectCallback={(unit, _force, isAutomatic) => {
            // Compared before the new firm is set, since unitOf would return the new one
            // afterwards. Changing from firm 200 to 201 empties the person, while choosing 200
            // again keeps it.
            if (!sameId(unit?.id, unitOf()?.id)) form.setValue('person', undefined);
            change(unit, true, isAutomatic);
          }}
        />
      ),
      convert: (value) => {
        const { id, name } = value as Unit;
        return { constructionCompanyId: id, constructionCompanyName: name };
      },
      // The returned title is what showMissing lists. With the switch off, an empty firm is no
      // problem, so a result without rectification can be sent.
      valid: (converted) => (isAsked() && !converted?.constructionCompanyId ? t('责任单位') : undefined),
    },
    {
      dataKey: 'person',
      props: { title: t('责任人') },
      value: responsibleUserId
        ? { userId: responsibleUserId, name: responsibleUserName, title: responsible.responsibleUserTitle }
        : undefined,
      checkVisible: isNeeded,
      // Makes the firm's id a property of this field, so its properties change with the firm even
      // if its own value stays the same.
      convertProps: (_field, { constructionCompanyId: unit }) => ({ unit }),
      render: (field, change) => (
        <ChoiceRow
          // A new key, because another firm has other people.
          key={String(unitOf()?.id)}
          title={t('责任人')}
          showStar
          placeholder={t('必填项，请选择')}
          isRemembered={isRemembered}
          {...(unitOf() && { load: loadPeople })}
          keyOf={({ userId }: Person) => userId}
          value={field.value as Person | undefined}
          selectCallback={(person, _force, isAutomatic) => change(person, false, isAutomatic)}
        />
      ),
      convert: (value) => {
        const { userId, name, title } = value as Person;
        return { responsibleUserId: userId, responsibleUserName: name, responsibleUserTitle: title };
      },
      valid: (converted) => (isAsked() && !converted?.responsibleUserId ? t('责任人') : undefined),
    },
  ];
};

/** The fields for a bill that has failed. */
export const rectifyFields = (form: Form, bill: MeasurementInfo): Field[] => [
  deadlineField(true, bill.lastRectificationDate),
  ...unitFields(form, bill),
];
