/*
 * Runs the page for a new or changed bill in three layers. The outer one waits until it is settled
 * whether an interrupted form is restored, which also yields the submit key. The middle one loads
 * what the fields need and remembers the next bill of a round. The inner one owns the form,
 * submits it, and then goes back, hands over to another page or reports the bill upwards, so that
 * a fresh form replaces it.
 */
import { useCallback, useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppMessageDispatcher } from '#/core/state';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { CreatedBill } from '#/services/bills';
import { PageHeader } from '#/widgets/header/PageHeader';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/Toast';
import {
  type Field,
  type Form,
  FormFields,
  type FormNavigation,
  FormScrollView,
  leaveQuestions,
  useKeptForm,
  useLeaveQuestion,
} from '../../forms/engine';
import { type FootAction, FootBar } from '../../records';
import { type BillDraft, type BillFeature, type CreateInfo, type CreateParams, loadCreateInfo, sendBill } from '..';
import type { FieldSource } from './fields/source';
import type { StandardTopics } from './fields/textFields';
import { nextBill } from './nextBill';
import { photosStored } from './photosStored';
import { useStandardExchange } from './standardExchange';
import { useBillForm } from './useBillForm';
import { type KeptParams, newSubmitKey, useInterruptedForm } from './useInterruptedForm';

export interface CreatePageProps<Params = CreateParams> {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params?: Params & KeptParams };
}

/** What the forms of two features have of their own. */
export interface CreateSettings<Params> {
  feature: BillFeature;
  topics: StandardTopics;
  /** What is asked when the user leaves a new bill; a changed one has its own question. */
  leaveQuestion?: keyof typeof leaveQuestions;
  makeFields: (source: FieldSource, params: Params) => Field[];
  /** What the bill says beside its fields. */
  toDraft?: (draft: BillDraft, params: Params) => BillDraft;
  /** Follows a bill that the server has taken; true when another page has taken the place of this one. */
  afterSubmit?: (draft: BillDraft, created: CreatedBill, params: Params, navigation: Navigator) => boolean;
}

/** What of a bill no field shows; one that is changed loses nothing of it. */
const unseenBy = (form: Form, { bill }: CreateInfo): BillDraft => {
  // These keys decide what counts as shown, so the fields must exist already when this runs.
  const shown = form.loadData().values;
  const { inspectionType, sourceModuleCode, sourceExtData } = bill;
  // If the bill has id, description and level, and the form has a value for description only, id
  // and level are kept here. They are used only for a bill with an id; a new one takes just its
  // type, source and project.
  const stored = Object.fromEntries(Object.entries(bill).filter(([key]) => !Object.hasOwn(shown, key)));
  return {
    ...(bill.id !== undefined && stored),
    inspectionType,
    sourceModuleCode,
    sourceExtData,
    projectId: storage.loadProject(),
    projectName: storage.loadCurrentProjectName(),
  };
};

interface FormProps<Params> extends Omit<CreatePageProps<Params>, 'route'> {
  settings: CreateSettings<Params>;
  page: { key: string; name: string };
  params: Params & { submitKey: string };
  info: CreateInfo;
  onNext: (bill: BillDraft) => void;
}

function BillForm<Params extends CreateParams & KeptParams>(props: FormProps<Params>) {
  const { settings, navigation, page, params, info, onNext } = props;
  const { feature, topics, leaveQuestion = 'creating', makeFields, toDraft, afterSubmit } = settings;
  // A ref, because doSubmit has to read the choice of the button that was just pressed, without
  // waiting for another drawing.
  const goesOn = useRef(false);
  const { bill } = info;

  const form = useBillForm((made) => makeFields({ feature, info, form: made }, params), {
    doSubmit: async () => {
      await photosStored(form);
      // The form's values come last and win over what was stored. The unseen part is declared
      // further down, which works because this runs only on submitting.
      const fields: BillDraft = { ...unseen, ...form.loadData().values };
      const draft = toDraft ? toDraft(fields, params) : fields;
      const created = await sendBill(feature, draft, { submitKey: params.submitKey, source: params });
      // Without a result the page stays open and the form keeps its content.
      if (!created) return;
      form.leave();
      // If this returns true, the next bill, the way back and the success message are all skipped.
      if (afterSubmit?.(draft, created, params, navigation)) return;
      if (goesOn.current) onNext(draft);
      else storage.goBack(navigation, page.key);
      // Not every page below shows the bill.
      Toast.success(t('提交成功'), 1);
    },
  });
  // Worked out once, at the first drawing, so later input can't change which stored values count
  // as unseen.
  const [unseen] = useState(() => unseenBy(form, info));
  useLeaveQuestion(form, navigation, leaveQuestions[bill.id === undefined ? leaveQuestion : 'editing']);
  // Kept stable because useStandardExchange has it among the dependencies of its effect; a new
  // function at each drawing would make it subscribe anew. It is true when the feature keeps
  // deadlines and the bill already has one, and a chosen standard then leaves the deadline alone.
  const keepsDeadline = useCallback(
    () => Boolean(feature.config().form.lastRectificationDate.saveLast && bill.lastRectificationDate),
    [feature, bill],
  );
  // A restored form gets no opening item, since publishing its standard would fill level and texts
  // again over what the user had entered.
  useStandardExchange(form, topics, keepsDeadline, params.isRecover ? undefined : params.checkPointItem);
  const isReady = useKeptForm(form, { name: page.name, params: Object(params) });

  // Returns the handler for a button; the choice must be stored before the form submits, because
  // doSubmit reads it.
  const submit = (withNext: boolean) => () => {
    goesOn.current = withNext;
    void form.submit();
  };
  const actions: FootAction[] = params.hasCreateNext
    ? [
        { text: t('提交'), color: AppTheme.primaryColor, onPress: submit(false) },
        { text: t('提交并创建下一个'), primary: true, onPress: submit(true) },
      ]
    : [{ text: t('提交'), primary: true, onPress: submit(false) }];
  if (!isReady) return <LoadingView />;
  return (
    <>
      <FormScrollView form={form}>
        <FormFields form={form} />
      </FormScrollView>
      <FootBar actions={actions} />
    </>
  );
}

/** With what only the first bill of a round begins. */
const ownOfFirst: CreateParams = { isRecover: false, files: undefined, checkPointItem: undefined };

/** Loads what the form needs, then shows it; the next bill of a round begins at once with what it has in common. */
function LoadedForm<Params extends CreateParams & KeptParams>(props: Omit<FormProps<Params>, 'info' | 'onNext'>) {
  const { settings, params } = props;
  const { records, error, retry } = useRecords({
    load: async () => {
      try {
        // useRecords works with lists, so the single result is wrapped here and unwrapped below.
        return [await loadCreateInfo(settings.feature, params)];
      } catch (failure) {
        AppMessageDispatcher.dispatch(failure instanceof Error ? failure.message : '', settings.feature.key);
        // Thrown again so that useRecords has an error to report and the retry view appears.
        throw failure;
      }
    },
    query: null,
  });
  // Empty while the first bill of a round is open.
  const [next, setNext] = useState<{ bill: CreateInfo['bill']; submitKey: string }>();
  const [loaded] = records;
  if (error) return <FailedView error={error} onRetry={retry} />;
  if (!loaded) return <LoadingView />;
  const { submitKey, bill } = next ?? { ...loaded, ...params };
  // The submit key is also the React key: a new one discards the old BillForm with its state.
  // Otherwise the next bill would keep the last one's fields, since useBillForm makes its form
  // only once. The loaded info is reused without another request.
  return (
    <BillForm
      {...props}
      key={submitKey}
      params={next ? { ...params, ...ownOfFirst, submitKey } : params}
      info={{ ...loaded, bill }}
      onNext={(last) => setNext({ bill: nextBill(last), submitKey: newSubmitKey() })}
    />
  );
}

/** The page on which a bill is made or changed. */
export function CreatePage<Params extends CreateParams>({
  settings,
  navigation,
  route,
}: CreatePageProps<Params> & { settings: CreateSettings<Params> }) {
  const { key, name, params: given = {} as Params & KeptParams } = route;
  // Undefined until the stored form has been looked up and, if need be, the user has answered; the
  // header is drawn meanwhile from the given parameters.
  const params = useInterruptedForm(navigation, given);
  // The edit title stands in only if no title was given and there is an item.
  const { qualityTitle = given.item && t(settings.feature.editTitle) } = given;
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={qualityTitle} onBack={() => storage.goBack(navigation)} />
      {params ? <LoadedForm {...{ settings, navigation, params }} page={{ key, name }} /> : <LoadingView />}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
