import { useRef, useState } from 'react';
import { useCheckpointDefaults } from '#/bills/create';
import { type PSK_STD_DATA, QC_STATE_STAGED, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { storage } from '#/core/session';
import { type Field, markUserSet, refuseWithDialog, validData } from '#/forms/engine';
import { deleteAction, FormView, ObsoleteForm, type RecordAction, useRecordForm } from '#/records';
import type { FormRest } from '#/records/form/useRecordForm';
import type { patrolKinds } from '#/records/menuLists/patrolKinds';
import { usePatrolRemoval } from '#/records/menuLists/usePatrolRemoval';
import { type PatrolInfo, patrolPath } from '#/services/patrols';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { PatrolDetailView } from '../detail/PatrolDetailView';
import type { HostedProps } from '../hosted';
import { usePatrolCommit } from '../usePatrolCommit';
import { rememberPatrol } from './lastPatrol';
import type { MakeFields } from './source';
import { type AddParams, loadStartValues, type Start } from './startValues';

export interface AddSettings {
  kind: (typeof patrolKinds)[number];
  makeFields: MakeFields;
  /** The topics on which the form's fields receive the standards of the checked items. */
  standards: { topics: (typeof PSK_STD_DATA)['QUALITY']; checksSeveral: boolean };
}

type Props = HostedProps<AddParams> & AddSettings;

/** How a form ends: submitted, submitted and followed by the next one, or saved as a draft. */
type End = 'submit' | 'next' | 'draft';

/** Fields that keep their values in the next patrol of a round. */
const keptFields = ['segment', 'site', 'location', 'company', 'responsibleUser', 'reviewers', 'notificationUsers'];

/** Fields that the opening page may have filled, for this patrol only. */
const givenFields = ['files', 'videos', 'description'];

interface FormProps extends Props {
  start: Start;
  /** Called if the server refuses the patrol, because another user may have changed it. */
  onRefused: () => void;
  onClosed: (rest: FormRest) => void;
}

function PatrolForm({ navigation, route, kind, makeFields, standards, start, ...callbacks }: FormProps) {
  const { id, item, staged } = route.params;
  const end = useRef<End>('submit');
  const commit = usePatrolCommit(`${t('提交失败!')} `);
  const remove = usePatrolRemoval();

  /** A draft can be saved with missing values. */
  const unlessDraft = (field: Field): Field => ({
    ...field,
    valid: (converted, own) => (end.current === 'draft' ? undefined : (field.valid ?? validData)(converted, own)),
  });
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    about: start.detail,
    question: 'patrol',
    refuse: refuseWithDialog,
    makeFields: (made) =>
      markUserSet(makeFields({ ...start, form: made }).map(unlessDraft), id === undefined ? givenFields : undefined),
    // Only remember the choices in new patrols. In a draft, others may have made them.
    remember: (values) => {
      if (end.current !== 'draft' && id === undefined) rememberPatrol(kind.code, values as PatrolInfo);
    },
    send: async (values, { submitKey }) => {
      const isDraft = end.current === 'draft';
      const task = item?.taskItemId ? `?taskItemId=${item.taskItemId}` : '';
      const body = { ...(id !== undefined && { id }), ...values, ...(isDraft && { qcState: QC_STATE_STAGED }) };
      const path = `${patrolPath(storage.loadProject(), kind.code)}${task}`;
      const done = isDraft ? t('保存成功') : undefined;
      if (!(await commit({ path, body, submitKey, title: kind.name, formId: id, done }))) {
        if (id !== undefined) callbacks.onRefused();
        return false;
      }
      if (end.current !== 'next') return true;
      if (id === undefined) return () => form.startNext(keptFields);
      // This page belongs to the draft, so the next patrol needs a new one.
      const next = { formViewType: kind.addView, title: kind.name, inspectionType: kind.code, staged: true, item };
      return () => storage.replaceNext(navigation, namedPage(route.name), next);
    },
    onClosed: callbacks.onClosed,
  });
  useCheckpointDefaults(form, standards, start.bill);

  const finish = (how: End) => () => {
    end.current = how;
    void form.submit();
  };

  if (!isReady) return <LoadingView />;
  const close = () => {
    form.markFinished();
    storage.goBack(navigation, route.key);
  };
  const actions: RecordAction[] = [
    ...(id === undefined ? [] : [deleteAction(() => void remove(kind.code, id, close))]),
    ...(staged ? [{ text: t('保存'), onPress: finish('draft') }] : []),
    { text: t('提交'), tone: 'second', onPress: finish('submit') },
    { text: t('提交并创建下一个'), tone: 'main', onPress: finish('next') },
  ];
  return <FormView form={form} actions={actions} />;
}

/** The form for recording the finding of a patrol, or for completing a draft. */
export function PatrolAddView(props: Props) {
  const { kind, route } = props;
  const {
    record: start,
    error,
    retry,
    reload,
  } = useRecord({
    load: () => loadStartValues(kind.code, route.params),
    query: null,
  });
  const [rest, setRest] = useState<FormRest>(route.params);
  // Keep an open form even if a later load fails.
  if (!start) return <PendingView error={error} onRetry={retry} />;
  const { detail } = start;
  const state = detail?.inspectionInfo.qcState;
  // The record may have been submitted on another device, or by a request whose reply was lost.
  if (detail && state && state !== QC_STATE_STAGED) {
    return (
      <ObsoleteForm state={t(toQcStateShow(state))} rest={rest}>
        <PatrolDetailView detail={detail} />
      </ObsoleteForm>
    );
  }
  return <PatrolForm {...props} start={start} onRefused={reload} onClosed={setRest} />;
}
