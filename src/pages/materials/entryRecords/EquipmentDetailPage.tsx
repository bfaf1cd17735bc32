import { useEffect, useReducer, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { type Form, FormFields, FormScrollView, type Values, wordsOf } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { unheardWarning } from '#/offline/forms/unheardNote';
import {
  DetailFrame,
  FootBar,
  InfoHeading,
  PassedRecord,
  type RecordAction,
  removal,
  StateBand,
  type StepPageProps,
  useRecordForm,
} from '#/records';
import { madeBefore } from '#/records/form/recordOf';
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

/** Stores a record under its id, or a new one. */
const store = async (id: Id | undefined, body: string, isSubmitted: boolean, submitKey: string) => {
  const projectId = storage.loadProject();
  const { equipmentCreateSave, equipmentCreateSubmit, equipmentEditSave, equipmentEditSubmit } = requests;
  if (id) return requireData(await (isSubmitted ? equipmentEditSubmit : equipmentEditSave)(projectId, id, body));
  return requireData(await (isSubmitted ? equipmentCreateSubmit : equipmentCreateSave)(projectId, body, submitKey));
};

/** The step that lies before one; a section that was opened from the whole record leads back to it. */
const stepBefore = (step: Step, isSection: boolean): Step | undefined => {
  if (step === 'confirm') return undefined;
  return isSection ? 'confirm' : steps[steps.indexOf(step) - 1];
};

const stepOf = (form: Form): Step => form.loadData().values.editType as Step;

const isSectionOf = (form: Form): boolean => !!form.loadData().values.isSection;

interface FormProps extends Props {
  record: EntryRecord;
  /** Gets what is left of the form once it has closed. */
  onClosed: (rest: FormRest) => void;
  /** Somebody else may have been faster. */
  onFailed: () => void;
}

function RecordForm({ navigation, route, record, onClosed, onFailed }: FormProps) {
  const submits = useRef(false);
  /** What can be left out goes once the photos are left behind: whoever has skipped it by mistake finds it again. */
  const [isSkipped, setIsSkipped] = useState(false);
  const go = (form: Form, next: Step | undefined) => {
    form.setValue('editType', next);
    if (next === 'confirm') form.setValue('isSection', false);
  };
  const send = (form: Form, isSubmitted: boolean) => {
    submits.current = isSubmitted;
    void form.submit();
  };
  /** The record as the user has opened it, or saved it last. */
  const opened = useRef(record);
  const latest = useRef(record);
  const fieldsOf = (shown: EntryRecord) => (shown.id ? wordsOf(makeFields(shown)) : makeFields(shown));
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
      latest.current = requireData(await requests.equipmentDetail(storage.loadProject(), id));
      return () => fieldsOf(latest.current);
    },
    send: async ({ editType: _step, isSection: _section, ...values }, { submitKey, setValue }) => {
      const isSubmitted = submits.current;
      Toast.loading(t('加载中...'), 0);
      const files = await sendFiles(values.files as MediaFile[]);
      const sent = { ...latest.current, ...values, files };
      const body = toBody(sent);
      const { id, code } = await store(values.id as Id, body, isSubmitted, submitKey);
      Toast.success(isSubmitted ? t('提交成功') : t('保存成功'), 1);
      recordsChanged();
      if (isSubmitted) return true;
      return () => {
        setValue('id', id ?? values.id);
        setValue('code', code ?? values.code);
        opened.current = { ...sent, id: id ?? (values.id as Id), code: code ?? (values.code as string) };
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
    form.leave();
    storage.goBack(navigation, route.key);
  };
  const actionsOf = (held: Values): RecordAction[] => {
    if (step !== 'confirm') {
      const before = stepBefore(step, isSection);
      // What is wrong can't be reached from every later step.
      const isRight = !refusals.some(({ field }) => field.visible);
      const mayGoOn = isRight && (step !== 'base' || isComplete(held));
      return [
        ...(before ? [{ text: t('上一步'), onPress: () => go(form, before) }] : []),
        ...(step === 'other' && !isSection ? [{ text: t('跳过'), onPress: () => next(true) }] : []),
        {
          text: isSection ? t('确定') : t('下一步'),
          tone: mayGoOn ? 'main' : undefined,
          onPress: () => (mayGoOn ? next() : void form.refuses()),
        },
      ];
    }
    const { id } = held as { id?: Id };
    // Also what is nowhere stored yet, so that the others stand at the same place once it is.
    const remove = () => (id ? void removeRecord(id, close) : close());
    const warning = !id && mayHaveArrived(form.submitKey) ? unheardWarning() : undefined;
    return [
      ...(predicates.isEquipmentDelete() ? [removal(remove, undefined, warning)] : []),
      ...(predicates.isEquipmentModify() ? [{ text: t('保存'), onPress: () => send(form, false) }] : []),
      ...(predicates.isEquipmentCreate()
        ? [{ text: t('提交'), tone: 'main', onPress: () => send(form, true) } as const]
        : []),
    ];
  };
  /** Whoever enters a record may correct it until he hands it in. */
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

/** Enters what came to the site step by step, and shows it; once it is submitted, it stays as it is. */
export default function EquipmentDetailPage(props: Props) {
  const { navigation, route } = props;
  const { item } = route.params ?? {};
  const load = async (): Promise<EntryRecord> => {
    const id = item?.id ?? item?.value?.id ?? (await madeBefore(route.params ?? {}));
    return id ? requireData(await requests.equipmentDetail(storage.loadProject(), id)) : { id: '' };
  };
  const { record, error, retry, reload } = useRecord({ load, query: null });
  /** Of the form that was open here, or before an interruption. */
  const [rest, setRest] = useState(route.params?.keptForm ? (route.params as FormRest) : undefined);
  const title = t('材设进场记录');
  const isGone = isDeleted(error) && (!!record || !!rest);
  if (record && !isCommitted(record) && !isGone) {
    return (
      <Page navigation={navigation} title={title}>
        <RecordForm {...props} record={record} onClosed={setRest} onFailed={reload} />
      </Page>
    );
  }
  const state = record && stateOf(record);
  if (rest && (isGone || state)) {
    return (
      <Page navigation={navigation} title={title}>
        <PassedRecord state={isGone ? t('已删除') : (state?.text ?? '')} rest={rest}>
          {record && <RecordSections record={record} />}
        </PassedRecord>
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
