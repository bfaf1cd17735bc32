import { useEffect, useRef, useState } from 'react';
import { QC_STATE_STAGED, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppMessageDispatcher } from '#/core/state';
import {
  type Field,
  type Form,
  type FormNavigation,
  type leaveQuestions,
  makeForm,
  markFilledEarlier,
  markUserSet,
  type Values,
} from '#/forms/engine';
import { isWebClient } from '#/platform/client';
import { FormView, ObsoleteForm, type RecordAction, RecordHead, useRecordForm, useReloadIfOutdated } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { FormRest } from '#/records/form/useRecordForm';
import type { CreatedBill } from '#/services/bills';
import { OfflineStateUtil } from '#/transport/network/OfflineStateUtil';
import { PendingView } from '#/transport/network/PendingView';
import { isDeleted } from '#/transport/RequestError';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import {
  type BillDraft,
  type BillFeature,
  type CreateInfo,
  type CreateParams,
  isChangeable,
  loadCreateInfo,
  sendBill,
} from '..';
import { billsChanged } from '../changes';
import { BillHistory } from '../detail/BillHistory';
import { headOf } from '../headOf';
import { rememberBill } from '../lastBill';
import type { FieldSource } from './fields/source';
import { nextBill } from './nextBill';
import { useCheckpointDefaults } from './useCheckpointDefaults';

export interface CreatePageProps<Params = CreateParams> {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params?: Params };
}

/** The differences between the forms of two features. */
export interface CreateSettings<Params> {
  feature: BillFeature;
  /** The question when the user leaves a new bill. Changed bills have their own question. */
  leaveQuestion?: keyof typeof leaveQuestions;
  makeFields: (source: FieldSource, params: Params) => Field[];
  /** Adds values to the bill that have no field. */
  toDraft?: (draft: BillDraft, params: Params) => BillDraft;
  /** Stores the values for the next bill, whether the server has accepted this one or the device keeps it. */
  remember?: (draft: BillDraft) => void;
  /** Called after the server has accepted a bill. It can return what happens instead of closing the page. */
  afterSubmit?: (
    draft: BillDraft,
    created: CreatedBill,
    params: Params,
    navigation: Navigator,
  ) => (() => void) | undefined;
}

/** The values of the bill without a field. A changed bill keeps all of them. */
const valuesWithoutField = (form: Form, { bill }: CreateInfo): BillDraft => {
  const shown = form.loadData().values;
  const { inspectionType, sourceModuleCode, sourceExtData } = bill;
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
  params: Params;
  info: CreateInfo;
  /** The bill continues a round, and keeps some values of the last one. */
  isNext: boolean;
  onNext: (bill: BillDraft) => void;
  /** Called if the server refuses the bill, because another user may have changed it. */
  onRefused: () => void;
  onClosed: (rest: FormRest) => void;
}

function BillForm<Params extends CreateParams>(props: FormProps<Params>) {
  const { settings, navigation, page, params, info, isNext, onNext, onRefused, onClosed } = props;
  const { feature, leaveQuestion = 'creating', makeFields, toDraft, remember, afterSubmit } = settings;
  const goesOn = useRef(false);
  const { bill } = info;
  const fieldsOf = (made: Form) => {
    const fields = makeFields({ feature, info, form: made }, params);
    if (bill.id !== undefined) return markUserSet(fields);
    return isNext ? markFilledEarlier(fields) : markUserSet(fields, ['description']);
  };
  // Not from the open form: if it comes from the queue, it already lacks what the user has removed.
  const [unseen] = useState(() => valuesWithoutField(makeForm(fieldsOf), info));
  const draftOf = (values: Values): BillDraft => {
    const fields: BillDraft = { ...unseen, ...values };
    return toDraft ? toDraft(fields, params) : fields;
  };

  const { form, isReady } = useRecordForm({
    navigation,
    page,
    params,
    about: info.detail,
    question: bill.id === undefined ? leaveQuestion : 'editing',
    makeFields: fieldsOf,
    onClosed,
    // Remember only choices that the user made in a new bill, not those of a stored one.
    remember: (values) => {
      if (bill.id !== undefined) return;
      const draft = draftOf(values);
      rememberBill(feature, draft);
      remember?.(draft);
    },
    send: async (values, { submitKey }) => {
      const draft = draftOf(values);
      const created = await sendBill(feature, draft, { submitKey, source: params });
      if (!created) {
        if (bill.id !== undefined) onRefused();
        return false;
      }
      const follow = created.isQueued ? undefined : afterSubmit?.(draft, created, params, navigation);
      if (follow) return follow;
      // Some pages below do not show the new bill, so tell the user.
      showSubmitted(created);
      return goesOn.current ? () => onNext(draft) : true;
    },
  });
  const [opened] = useState(() => params.lurkingPerilItems ?? (params.checkPointItem && [params.checkPointItem]));
  // The fields have to exist before the defaults can be published.
  useCheckpointDefaults(form, feature, bill, isReady && !params.isRecover ? opened : undefined);

  const submit = (withNext: boolean) => () => {
    goesOn.current = withNext;
    void form.submit();
  };
  const actions: RecordAction[] = params.hasCreateNext
    ? [
        { text: t('提交'), tone: 'second', onPress: submit(false) },
        { text: t('提交并创建下一个'), tone: 'main', onPress: submit(true) },
      ]
    : [{ text: t('提交'), tone: 'main', onPress: submit(false) }];
  if (!isReady) return <LoadingView />;
  return <FormView form={form} actions={actions} />;
}

/** Parameters that only apply to the first bill of a round. */
const ownOfFirst: CreateParams = {
  isRecover: false,
  files: undefined,
  description: undefined,
  checkPointItem: undefined,
  lurkingPerilItems: undefined,
};

/** Loads the data for the form, then shows it. The next bill of a round starts at once with the common values. */
function LoadedForm<Params extends CreateParams>(
  props: Pick<FormProps<Params>, 'settings' | 'navigation' | 'page' | 'params'>,
) {
  const { settings, params } = props;
  const { feature } = settings;
  const {
    record: loaded,
    error,
    retry,
    reload,
  } = useRecord({ load: () => loadCreateInfo(feature, params), query: null });
  const isFailed = !!error && !loaded;
  useEffect(() => {
    if (isFailed) AppMessageDispatcher.dispatch(error instanceof Error ? error.message : '', feature.key);
  }, [isFailed, error, feature]);
  const [next, setNext] = useState<{ bill: CreateInfo['bill']; round: number }>();
  const [rest, setRest] = useState<FormRest>(params);
  const detail = loaded?.detail;
  const isGone = isDeleted(error);
  const isChanged = detail && !next && !isChangeable(detail, params.item?.value.qcState === QC_STATE_STAGED);
  // The pages below may still show the bill as it was.
  useReloadIfOutdated(false, !!isChanged, error, () => billsChanged(feature));
  // Keep an open form even if a later load fails.
  if (!loaded) return <PendingView error={error} onRetry={retry} />;
  if (detail && !next && (isGone || isChanged)) {
    return (
      <ObsoleteForm state={isGone ? t('已删除') : toQcStateShow(detail.inspectionInfo)} rest={rest}>
        <RecordHead entries={headOf(detail).slice(0, 1)} />
        <BillHistory feature={feature} detail={detail} />
      </ObsoleteForm>
    );
  }
  const { bill, round } = next ?? { ...loaded, round: 0 };
  return (
    <BillForm
      {...props}
      key={round}
      params={next ? { ...params, ...ownOfFirst } : params}
      info={next ? { ...loaded, bill, detail: undefined, photos: [] } : loaded}
      isNext={!!next}
      onRefused={reload}
      onClosed={setRest}
      onNext={(last) => setNext({ bill: nextBill(last), round: round + 1 })}
    />
  );
}

/** The page on which a bill is created or changed. */
export function CreatePage<Params extends CreateParams>({
  settings,
  navigation,
  route,
}: CreatePageProps<Params> & { settings: CreateSettings<Params> }) {
  const { key, name, params = {} as Params } = route;
  const { qualityTitle = params.item && t(settings.feature.editTitle) } = params;
  useEffect(() => {
    if (!isWebClient()) OfflineStateUtil.showOfflineAlert();
  }, []);
  return (
    <Page navigation={navigation} title={qualityTitle}>
      <LoadedForm {...{ settings, navigation, params }} page={{ key, name }} />
    </Page>
  );
}
