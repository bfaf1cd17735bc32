/*
 * Collects the basic data of a measurement, creates its bill and opens the list of records to
 * measure. The id of the created bill is kept in the form itself, so a second submission changes
 * that bill where the first one created it. A restored form that already has a bill is first
 * checked against the bill's present state, and is replaced by a notice if the bill has moved on.
 * Changed entries are also remembered as start values for the next measurement.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { QC_STATE_STAGED, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, isLocalId, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { Field, Form, FormNavigation, Values } from '#/forms/engine';
import { loadDepartments, loadElementName } from '#/forms/requests';
import { serverId } from '#/offline/waitingForms/findUnsentForm';
import { FormView, ObsoleteForm, runAction, useRecordForm } from '#/records';
import {
  getMeasurementDictCurrentDeptType,
  type MeasurementBaseInfo,
  type MeasurementBody,
} from '#/services/measurement';
import { presentPlace } from '#/services/tenant/place';
import { PendingView } from '#/transport/network/PendingView';
import { isDeleted } from '#/transport/RequestError';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import type { ChosenItem } from '../bill/catalogue';
import { measurementsChanged } from '../bill/changes';
import { withoutMarks } from '../bill/drawingMarks';
import { lastMeasurement, type StartValues } from '../bill/lastMeasurement';
import { createBill } from '../bill/sendMeasured';
import { measuredItems, saveChange, savedBill, useMeasurement } from '../bill/useMeasurement';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import { basicFields } from './basicFields';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params?: StartValues & { isRecover?: boolean } };
}

const missing = (names: readonly string[]) => Toast.info(t('您还未选择{{names}}!', { names: names.join('、') }), 2);

/** The user's firm and its role in the project. */
const ownSide = async () => {
  // Both requests run together and either failure rejects the whole. Only the first department is
  // used as the inspecting firm.
  const [types, [company]] = await Promise.all([
    getMeasurementDictCurrentDeptType(storage.loadProject()),
    loadDepartments(),
  ]);
  // Keeps one entry per code: for the codes A, B, A the result is the second A followed by B.
  // Without a reply the list is empty, which start refuses.
  const deptTypes = [...new Map(types?.data?.map((one) => [one.code, one])).values()];
  return { deptTypes, inspectionCompanyId: company?.id, inspectionCompanyName: company?.name };
};

/** The name of the element, which lists show. Measuring works without it too. */
const elementIn = async ({ kdocFileId, elementId, elementName }: MeasurementBaseInfo) => {
  // Nothing is requested if no element is linked or if its name is already known.
  if (!kdocFileId || !elementId || elementName) return {};
  const name = await loadElementName(kdocFileId, elementId).catch((error) => logError('name of an element', error));
  return { elementName: name ?? undefined };
};

/** When a bill is saved again, removed links must be sent as null. */
const nothingLinked = {
  drawingKdocFileId: null,
  drawingName: null,
  kdocFileId: null,
  elementId: null,
  elementName: null,
};

/**
 * Must be called before the change is saved, because it compares with the bill as saved so far.
 * Records are included only if an earlier drawing was replaced or removed: going from drawing 5 to
 * 7 sends the records without their marks, while adding a first drawing sends no records.
 */
const changesOf = (billId: Id, baseInfo: MeasurementBaseInfo): MeasurementBody => {
  const before = savedBill(billId);
  const isRedrawn = before?.drawingKdocFileId && !sameId(before.drawingKdocFileId, baseInfo.drawingKdocFileId);
  return { baseInfo: { ...nothingLinked, ...baseInfo }, ...(isRedrawn && { records: withoutMarks(before) }) };
};

/** The bill that this form has created. It is stored with the form, so that submitting again changes that bill. */
const createdBillField = (): Field => ({ dataKey: 'begun', render: () => null });
/**
 * Undefined until the bill has been created for the first time.
 */
const createdBillId = (form: Form) => form.find('begun')?.value as Id | undefined;

/** A restored form continues only if its bill hasn't been submitted yet. */
function Restored({ id, onPassed, children }: { id: Id; onPassed: () => void; children: ReactNode }) {
  const { bill, error, retry } = useMeasurement(id);
  // A queued bill that is no longer a draft has been submitted on this device, even if the server
  // hasn't received it yet.
  const isHandedIn = !!bill?.waiting && !bill.waiting.isDraft;
  // A bill that was created offline and neither waits nor has a server id was deleted on this device.
  const isGone = !bill && !!error && (isDeleted(error) || isLocalId(serverId(id)));
  const isPassed = isHandedIn || isGone || (bill && bill.inspectionInfo.qcState !== QC_STATE_STAGED);
  // Runs as an effect because it changes the form outside this component. The callback should keep
  // its identity between renders, or the effect runs again.
  useEffect(() => {
    if (isPassed) onPassed();
  }, [isPassed, onPassed]);
  // These two cases come first, since a deleted bill has no content from which a state could be
  // shown.
  if (isHandedIn || isGone) return <ObsoleteForm state={isGone ? t('已删除') : t('已提交')} />;
  // Any other error leaves open what became of the bill, so the user can retry instead of being
  // told that it is finished.
  if (!bill) return <PendingView error={error} onRetry={retry} />;
  if (!isPassed) return children;
  // The bill has left the staged state, so its content is shown for reading only, in place of the
  // fields.
  return (
    <ObsoleteForm state={toQcStateShow(bill.inspectionInfo)}>
      <MeasurementDetailView bill={bill} readonly />
    </ObsoleteForm>
  );
}

/** The beginning of a measurement: its place, the works and the items. */
export default function MeasurementBasicInfoPage({ navigation, route }: Props) {
  // Load this early, since there may be no network when the measurement starts.
  const [side] = useState(() => ownSide().catch(() => undefined));
  // Without parameters the fields start from the last measurement. A restored form has parameters,
  // so it doesn't take those values.
  const hasNoParams = !Object.keys(route.params ?? {}).length;

  // Returns false if the user's side has no participant type, and true once the bill is saved.
  // Other failures are thrown to send, which reports them.
  const start = async (values: Values, submitKey: string) => {
    const place = presentPlace();
    // The early load gives undefined if it failed, so it is tried once more here, and this time
    // the error gets through.
    const own = (await side) ?? (await ownSide());
    if (!own.deptTypes.length) {
      missing([t('实测参与方')]);
      return false;
    }
    const project = { projectId: place.projectId, projectName: storage.loadCurrentProjectName() };
    // Later parts win over earlier ones, so the user's side and the project replace entries of the
    // same name in the form.
    const baseInfo: MeasurementBaseInfo = { ...values, ...(await elementIn(values)), ...own, ...project };
    // Checked after the last wait before saving, since the user may have changed places while the
    // requests were running.
    place.check();
    const begun = createdBillId(form);
    // If creating fails, begun stays empty and the next attempt creates the bill again. The key is
    // derived from the form's own, so k1 gives k1-bill each time.
    if (begun) await saveChange(begun, changesOf(begun, baseInfo));
    else form.setValue('begun', await createBill(baseInfo, `${submitKey}-bill`));
    return true;
  };
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    makeFields: (made) => [
      createdBillField(),
      ...basicFields(made, navigation, hasNoParams ? lastMeasurement.get() : route.params),
    ],
    refuse: missing,
    send: async (values, { submitKey }) => {
      Toast.loading(t('加载中...'), 60);
      try {
        // The refusal has already shown its own message, and hiding the toast here would remove
        // it.
        if (!(await start(values, submitKey))) return false;
        Toast.hide();
        // An id that is still local after the lookup means that the server doesn't have the bill
        // yet. This message must follow the hide above, or it would disappear at once.
        if (isLocalId(serverId(createdBillId(form) as Id))) Toast.info(t('暂无网络，测量数据保存在本机'), 2);
      } catch (error) {
        logError('beginning of a measurement', error);
        Toast.hide();
        showFailure(reasonOf(error, t('保存数据失败')));
        return false;
      }
      measurementsChanged();
      // Returned as a function, so that opening the next page is left to the form once sending has
      // succeeded.
      return () => storage.pushNext(navigation, 'MeasurementRecordListPage', { id: createdBillId(form) as Id });
    },
  });

  useEffect(
    () =>
      form.subscribe(() => {
        // Merely opening a form must not replace the remembered values.
        if (!form.isChanged()) return;
        // The names are those of the fields, and their order must match the variables on the left:
        // area becomes site, and drawing becomes relevantBlueprint.
        const [checkType, site, selectedPartial, relevantBlueprint] = ['checkType', 'area', 'partial', 'drawing'].map(
          (name) => form.find(name)?.value,
        );
        lastMeasurement.set({ checkType, site, selectedPartial, relevantBlueprint } as StartValues);
      }),
    [form],
  );

  /** The readings that would be deleted because their items were deselected. */
  const lossesOf = (chosen: readonly ChosenItem[] = []) =>
    chosen.length
      ? measuredItems(createdBillId(form)).filter(({ itemId }) => !chosen.some(({ id }) => sameId(id, itemId)))
      : [];
  // Asks first if deselecting items would delete readings. If items 3 and 5 have been measured and
  // only 3 is still chosen, the question names item 5.
  const submit = () => {
    const lost = lossesOf(form.find('items')?.value as ChosenItem[] | undefined).map(({ itemName }) => itemName);
    const question = {
      title: t('是否确认删除？'),
      text: `${lost.join('、')}\n${t('删除后对应的测量细项及数据也将一并删除')}`,
      confirm: t('删除'),
    };
    const start = { text: t('开始测量'), onPress: () => void form.submit() };
    runAction(lost.length ? { ...start, question } : start);
  };
  const content = () => {
    if (!isReady) return <LoadingView />;
    const fields = <FormView form={form} actions={[{ text: t('开始测量'), tone: 'main', onPress: submit }]} />;
    // Only a restored form is checked against its bill. A form that created its bill while open
    // shows its fields directly, so the user can come back and change them.
    const begun = route.params?.isRecover && createdBillId(form);
    return begun ? <Restored {...{ id: begun, onPassed: form.markFinished }}>{fields}</Restored> : fields;
  };
  return (
    <Page navigation={navigation} title={t('新建实测实量单据')}>
      {content()}
    </Page>
  );
}
