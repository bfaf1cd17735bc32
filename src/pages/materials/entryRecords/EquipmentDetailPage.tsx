import { useEffect, useReducer, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { type Form, FormFields, FormScrollView, markUserSet, type Values } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { unansweredWarning } from '#/offline/waitingForms/unansweredNote';
import {
  DetailFrame,
  deleteAction,
  FootBar,
  InfoHeading,
  ObsoleteForm,
  type RecordAction,
  StateBand,
  type StepPageProps,
  useRecordForm,
  useReloadIfOutdated,
} from '#/records';
import { createdRecordId } from '#/records/form/loadFormRecord';
import type { FormRest } from '#/records/form/useRecordForm';
import { predicates } from '#/rights/predicates';
import * as requests from '#/services/materials/entryRecords';
import { isDeleted } from '#/transport/RequestError';
import { requireData } from '#/transport/request';
import { mayHaveArrived } from '#/transport/tries';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { isComplete, makeFields, otherLines, type Step, steps } from './fields';
import { RecordSections } from './RecordSections';
import { type EntryRecord, isCommitted, recordsChanged, stateOf, toBody } from './record';
import { removeRecord } from './recordActions';

type Props = StepPageProps<{ item?: { id?: Id; value?: EntryRecord } }>;

const headings: Partial<Record<Step, string>> = {
  base: '请依次完成下列内容输入',
  other: '请根据需要选择完成下列内容输入',
  image: '您可记录现场图片',
};

/** Uploads the photos. These records contain fewer of their properties than others. */
const filesToSend = async (photos: readonly MediaFile[]) =>
  (await sendFiles(photos)).map(({ name, objectId, extension, digest, uploadTime }) => ({
    name,
    objectId,
    extension,
    digest,
    uploadTime,
  }));

/** Updates the record with this id, or creates a new one. The reply to an update may be empty. */
const store = async (
  id: Id | undefined,
  body: string,
  isSubmitted: boolean,
  submitKey: string,
): Promise<Pick<Partial<EntryRecord>, 'id' | 'code'>> => {
  const projectId = storage.loadProject();
  const { equipmentCreateSave, equipmentCreateSubmit, equipmentEditSave, equipmentEditSubmit } = requests;
  if (id) return requireData(await (isSubmitted ? equipmentEditSubmit : equipmentEditSave)(projectId, id, body)) ?? {};
  return requireData(await (isSubmitted ? equipmentCreateSubmit : equipmentCreateSave)(projectId, body, submitKey));
};

/** Returns the previous step. A section that was opened from the summary returns to the summary. */
const stepBefore = (step: Step, isSection: boolean): Step | undefined => {
  if (step === 'confirm') return undefined;
  return isSection ? 'confirm' : steps[steps.indexOf(step) - 1];
};

const stepOf = (form: Form): Step => form.loadData().values.editType as Step;

const isSectionOf = (form: Form): boolean => !!form.loadData().values.isSection;

interface FormProps extends Props {
  record: EntryRecord;
  /** Called with the rest of the form when it has closed. */
  onClosed: (rest: FormRest) => void;
  /** Called after an error, since another user may have submitted or deleted the record. */
  onFailed: () => void;
  onSaved: (saved: EntryRecord) => void;
}

function RecordForm({ navigation, route, record, onClosed, onFailed, onSaved }: FormProps) {
  const submits = useRef(false);
  /** Skipped values are cleared only after the photo step, so that a user who skipped them by mistake can go back. */
  const [isSkipped, setIsSkipped] = useState(false);
  const go = (form: Form, next: Step | undefined) => {
    form.setValue('editType', next);
    if (next === 'confirm') form.setValue('isSection', false);
  };
  const send = (form: Form, isSubmitted: boolean) => {
    submits.current = isSubmitted;
    void form.submit();
  };
  /** The record as it was opened or last saved. */
  const opened = useRef(record);
  const latest = useRef(record);
  const fieldsOf = (shown: EntryRecord) => (shown.id ? markUserSet(makeFields(shown)) : makeFields(shown));
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    question: 'unsaved',
    onClosed,
    onFailed,
    failed: () => (submits.current ? t('提交失败') : t('保存失败')),
    ways: (left) => {
      const step = stepOf(left);
      const before = stepBefore(step, isSectionOf(left));
      const maySave = step === 'confirm' && predicates.isEquipmentModify();
      return { back: before && (() => go(left, before)), save: maySave ? () => send(left, false) : undefined };
    },
    makeFields: () => fieldsOf(opened.current),
    latest: async () => {
      const { id } = opened.current;
      if (!id) return undefined;
      latest.current = await requests.equipmentDetail(storage.loadProject(), id);
      return () => fieldsOf(latest.current);
    },
    send: async ({ editType: _step, isSection: _section, ...values }, { submitKey, setValue }) => {
      const isSubmitted = submits.current;
      Toast.loading(t('加载中...'), 0);
      const sent = { ...latest.current, ...values, files: await filesToSend(values.files as MediaFile[]) };
      const body = toBody(sent);
      // The list also reloads without a reply, because the server may have saved the record.
      const reply = await store(values.id as Id, body, isSubmitted, submitKey).finally(recordsChanged);
      const { id = values.id as Id, code = values.code as string } = reply;
      Toast.success(isSubmitted ? t('提交成功') : t('保存成功'), 1);
      if (isSubmitted) return true;
      return () => {
        setValue('id', id);
        setValue('code', code);
        opened.current = { ...sent, id, code };
        onSaved(opened.current);
        // The server may store files and numbers in a different format, which must not count as a colleague's change.
        requests.equipmentDetail(storage.loadProject(), id).then(
          (saved) => {
            opened.current = saved;
          },
          (error) => logError('the saved record', error),
        );
      };
    },
  });
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => form.subscribe(redraw), [form]);
  if (!isReady) return <LoadingView />;

  const { values, refusals } = form.loadData();
  const step = stepOf(form);
  const isSection = isSectionOf(form);
  const next = (skips = false) => {
    if (step === 'image' && isSkipped) for (const key of Object.keys(otherLines)) form.setValue(key, '');
    setIsSkipped(skips);
    go(form, isSection ? 'confirm' : steps[steps.indexOf(step) + 1]);
  };
  const close = () => {
    form.markFinished();
    storage.goBack(navigation, route.key);
  };
  const actionsOf = (held: Values): RecordAction[] => {
    if (step !== 'confirm') {
      const before = stepBefore(step, isSection);
      // Errors have to be corrected here, because this step can't be reached from every later one.
      const isRight = !refusals.some(({ field }) => field.visible);
      const mayGoOn = isRight && (step !== 'base' || isComplete(held));
      return [
        ...(before ? [{ text: t('上一步'), onPress: () => go(form, before) }] : []),
        ...(step === 'other' && !isSection ? [{ text: t('跳过'), onPress: () => next(true) }] : []),
        {
          text: isSection ? t('确定') : t('下一步'),
          tone: mayGoOn ? 'main' : undefined,
          onPress: () => (mayGoOn ? next() : void form.showProblems()),
        },
      ];
    }
    const { id } = held as { id?: Id };
    // Also shown for unsaved records, so that the other buttons don't move once the record is saved.
    const remove = () => (id ? void removeRecord(id, close) : close());
    const warning = !id && mayHaveArrived(form.submitKey) ? unansweredWarning() : undefined;
    return [
      ...(predicates.isEquipmentDelete() ? [deleteAction(remove, undefined, warning)] : []),
      ...(predicates.isEquipmentModify() ? [{ text: t('保存'), onPress: () => send(form, false) }] : []),
      ...(predicates.isEquipmentCreate()
        ? [{ text: t('提交'), tone: 'main', onPress: () => send(form, true) } as const]
        : []),
    ];
  };
  /** A user who creates a record may edit it until it is submitted. */
  const mayEdit = predicates.isEquipmentModify() || (!values.id && predicates.isEquipmentCreate());
  const edit = (section: Step) => {
    form.setValue('isSection', true);
    go(form, section);
  };
  return (
    <>
      <FormScrollView form={form}>
        {!!headings[step] && <InfoHeading text={t(headings[step])} />}
        <FormFields form={form} />
        {step === 'confirm' && (
          <RecordSections record={{ ...record, ...values } as EntryRecord} onEdit={mayEdit ? edit : undefined} />
        )}
      </FormScrollView>
      <FootBar actions={actionsOf(values)} />
    </>
  );
}

/** Enters a record of delivered goods step by step. A submitted record is only shown. */
export default function EquipmentDetailPage(props: Props) {
  const { navigation, route } = props;
  const { item } = route.params ?? {};
  /** The record as it was last saved here. A new one has to be loaded by its id after the reply to its submit is lost. */
  const [saved, setSaved] = useState<EntryRecord>();
  const load = async (): Promise<EntryRecord> => {
    const id = item?.id ?? item?.value?.id ?? saved?.id ?? (await createdRecordId(route.params ?? {}));
    return id ? await requests.equipmentDetail(storage.loadProject(), id) : { id: '' };
  };
  const { record: loaded, error, retry, reload } = useRecord({ load, query: null });
  const record = loaded?.id ? loaded : (saved ?? loaded);
  // A new record is not submitted yet. Of a record that was opened by its id, the state in the list is not known.
  const listed = item ? item.value : {};
  useReloadIfOutdated(listed && isCommitted(listed), record && isCommitted(record), error, recordsChanged);
  /** The rest of the form that was open here or that was interrupted. */
  const [rest, setRest] = useState(route.params?.keptForm ? (route.params as FormRest) : undefined);
  const title = t('材设进场记录');
  const isGone = isDeleted(error) && (!!record || !!rest);
  if (record && !isCommitted(record) && !isGone) {
    return (
      <Page navigation={navigation} title={title}>
        <RecordForm {...props} record={record} onClosed={setRest} onFailed={reload} onSaved={setSaved} />
      </Page>
    );
  }
  const state = record && stateOf(record);
  if (rest && (isGone || state)) {
    return (
      <Page navigation={navigation} title={title}>
        <ObsoleteForm state={isGone ? t('已删除') : (state?.text ?? '')} rest={rest}>
          {record && <RecordSections record={record} />}
        </ObsoleteForm>
      </Page>
    );
  }
  return (
    <DetailFrame
      title={title}
      headerColor={state?.colours.text}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
    >
      {record && state && (
        <>
          <StateBand text={state.text} tint={state.colours.text} />
          <RecordSections record={record} />
        </>
      )}
    </DetailFrame>
  );
}
