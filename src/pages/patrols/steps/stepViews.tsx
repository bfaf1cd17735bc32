/*
 * Provides the two pages on which a patrol finding is answered: its rectification and the review
 * of it. Both are the same `PatrolStepView`, driven by a `Step` that supplies the path, the
 * fields, the button and the test whether the step is still due. The view loads the record and
 * sends the values through `usePatrolCommit`. Where the tenant's configuration has assignment, a
 * second button hands the step to another person, using the same commit with a path of its own.
 */
import { useState } from 'react';
import { headOf } from '#/bills/headOf';
import { roundOf } from '#/bills/roundOf';
import type { Person } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { STATUS_CLOSED, STATUS_NOT_ACCEPTED, toQcStateShow } from '#/core/constants';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { type Field, refuseWithDialog, type Values } from '#/forms/engine';
import { gap, plainText } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { handOverQuestion, type StepButton, StepView } from '#/records';
import { isToRectify, isToReview } from '#/records/menuLists/patrolRights';
import type { BillDetail } from '#/services/bills';
import { type PatrolDetail, patrolPath } from '#/services/patrols';
import { dateScope, deadlineProblem, mediaFields } from '../create/findingFields';
import { PatrolDetailView } from '../detail/PatrolDetailView';
import { loadPatrol, type PatrolTarget } from '../detail/usePatrol';
import type { HostedProps } from '../hosted';
import { usePatrolCommit } from '../usePatrolCommit';
import { chooseAssignee } from './chooseAssignee';

/** Whether the finding has to be rectified again, and by when. */
const verdictField = (): Field =>
  viewField('RectificationDateView', {
    dataKey: 'rectificationGroup',
    value: { needRectification: false },
    props: {
      title: t('整改期限'),
      required: true,
      showStar: true,
      forceUpdate: true,
      stepperModel: true,
      combinationStepModel: true,
      disableFlawLevel: true,
      hideSwitch: false,
      configDateScope: dateScope(),
    },
    // With the switch off the result is empty, so a date picked earlier is not sent. With it on,
    // the date goes out as milliseconds.
    convert: ({ needRectification, date }) =>
      needRectification ? { needRectification, lastRectificationDate: toDate(date)?.getTime() } : {},
    valid: deadlineProblem,
  });

interface Step {
  name: string;
  /** Appended to the address of the record. */
  path: 'rectification' | 'review';
  /** The title of the description. */
  text: string;
  /**
   * A function, so that the fields are built when the form asks for them. The `dateScope()` of the
   * verdict is then worked out at that time and not when the module loads.
   */
  fields: () => Field[];
  /** The button that submits the step. Its text depends on the values above it. */
  button: (values: Values) => StepButton;
  /**
   * Tested on the loaded record. If it fails, the form counts as obsolete and the present state of
   * the record is given as the reason.
   */
  isDue: typeof isToRectify;
  /** Identifies the step that this one answers. */
  answers: (detail: PatrolDetail) => Values;
}

const rectification: Step = {
  name: '整改回复',
  path: 'rectification',
  text: '整改情况描述',
  fields: () => [],
  button: () => ({ text: t('提交'), tone: 'main' }),
  isDue: isToRectify,
  answers: () => ({}),
};

const review: Step = {
  name: '问题复查',
  path: 'review',
  text: '复查情况描述',
  fields: () => [gap, verdictField()],
  // Text and status are chosen together, so the button cannot say one thing and submit another. An
  // undefined `needRectification` counts as no and closes the finding.
  button: ({ needRectification }) =>
    needRectification
      ? { text: t('问题退回'), tone: 'return', sets: { status: STATUS_NOT_ACCEPTED } }
      : { text: t('问题关闭'), tone: 'main', sets: { status: STATUS_CLOSED } },
  isDue: isToReview,
  // Names the last step as the one under review: after steps 5 and 7 the review carries
  // `rectificationId` 7. Without any steps it carries no id.
  answers: ({ progressInfos = [] }) => {
    const last = progressInfos.at(-1);
    return last ? { rectificationId: last.id } : {};
  },
};

type Props = HostedProps<{ params?: PatrolTarget }>;

function PatrolStepView({ step, navigation, route }: Props & { step: Step }) {
  const { id, inspectionType = '' } = route.params.params ?? {};
  const commit = usePatrolCommit();
  // Kept in state so that rendering again does not change the key in `handOver`. A page that is
  // opened anew gets a new time, and so a new key.
  const [openedAt] = useState(() => Date.now());
  const path = `${patrolPath(storage.loadProject(), inspectionType, id)}/${step.path}`;
  const { hasAssignment } = TenantCustomConfig.patrolInspectionCustomConfig().list;

  // Takes `close` first and returns the handler for the press. The page closes only if the commit
  // returns a reply; after a failure it stays open for another try.
  const handOver = (close: () => void) => () =>
    chooseAssignee(navigation, async (person: Person) => {
      // The same id goes into the body and into the key, so choosing someone else after a failure
      // makes a different request.
      const userIdTo = person.userId ?? person.id;
      const body = {
        inspectionId: id,
        status: STATUS_CLOSED,
        assignmentUsers: [{ userIdTo, userNameTo: nameOf(person) }],
      };
      // A retry for the same person is the same request.
      const submitKey = `${id}-${openedAt}-${userIdTo}`;
      if (await commit({ path: `${path}/assignment`, body, submitKey, title: t('任务分派'), formId: id })) close();
    });

  return (
    <StepView<PatrolDetail>
      navigation={navigation}
      route={route}
      load={() => loadPatrol({ id, inspectionType })}
      reloadOn={['MY_TO_DO_LIST']}
      obsoleteState={({ inspectionInfo }) =>
        step.isDue(inspectionInfo) ? undefined : t(toQcStateShow(inspectionInfo.qcState))
      }
      roundOf={(detail) => roundOf(detail, step === review)}
      question="editing"
      refuse={refuseWithDialog}
      head={(detail) => headOf(detail as BillDetail)}
      fields={() => [
        ...mediaFields([], [], { title: t('图片') }),
        gap,
        plainText('description', { title: t(step.text), required: true }),
        ...step.fields(),
      ]}
      send={async (values, detail, submitKey) => {
        // Later entries win, so what `answers` takes from the record replaces a value of the same
        // name from the form.
        const body = { inspectionId: id, ...values, ...step.answers(detail) };
        return !!(await commit({ path, body, submitKey, title: t(step.name), formId: id }));
      }}
      buttons={({ values, close }) => [
        ...(hasAssignment
          ? [{ text: t('任务分派'), question: handOverQuestion(values), onPress: handOver(close) }]
          : []),
        step.button(values),
      ]}
      Details={PatrolDetailView}
    />
  );
}

export const PatrolInspectionRectifyView = (props: Props) => <PatrolStepView {...props} step={rectification} />;
export const PatrolInspectionReviewView = (props: Props) => <PatrolStepView {...props} step={review} />;
