import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { BleStatusButton } from '#/choosers/devices/BleStatusButton';
import { t } from '#/core/i18n';
import { type Id, newKey, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { FormNavigation } from '#/forms/engine';
import { waitForUploads } from '#/forms/engine/unsentFiles';
import { sendFiles } from '#/media/files/sendFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import type { ItemStandard, MeasurementItemRecord } from '#/services/measurement';
import { presentPlace } from '#/services/tenant/place';
import { PendingView } from '#/transport/network/PendingView';
import { serverMessage } from '#/transport/request';
import { showFailure } from '#/transport/showFailure';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { type KeptReadings, loadReadings, readingsKey } from '../bill/keptReadings';
import { useMeasurement } from '../bill/useMeasurement';
import { useReview } from '../bill/useReview';
import { ItemForm } from './ItemForm';
import { type BillDrawing, ItemInput } from './ItemInput';
import { saveItem, saveReviewItem } from './saveItem';
import { loadStandard } from './standards';
import { useKeptReadings } from './useKeptReadings';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; params: { id: Id; itemId: Id; isReview?: boolean } };
}

interface Items {
  records: MeasurementItemRecord[] | undefined;
  drawing?: BillDrawing;
  error: unknown;
  retry: () => void;
  /** Saves the item. Resolves to a message for the user, if there is one. */
  save: (record: MeasurementItemRecord) => Promise<string | undefined>;
}

interface EditorProps extends Pick<Items, 'drawing'> {
  item: ItemStandard;
  /** Unsaved readings from this device. */
  kept: KeptReadings | null;
  storeKey: string;
  record: MeasurementItemRecord;
  navigation: FormNavigation;
  save: Items['save'];
  onSaved: () => void;
  /** Opens the next item. Undefined for the last one. */
  onNext?: () => void;
}

/** Returns why the readings can't be judged and saved. */
const refusalOf = (input: ItemInput): string | undefined => {
  const { id, name = '' } = input.item;
  const refusals = {
    design: t('请先填写设计值'),
    standard: `${t('标准数据错误!')}\nid:${id},\nname:${name}`,
  };
  const problem = input.missingForJudging();
  return problem && refusals[problem];
};

/** Runs a step of saving. If it fails, shows the reason and returns undefined. */
const attempt = async <Result,>(step: Promise<Result>, failure: string): Promise<Result | undefined> => {
  try {
    return await step;
  } catch (error) {
    logError('saving an item', error);
    Toast.hide();
    showFailure(serverMessage(error, uploadFailure(error, failure)));
    return undefined;
  }
};

function ItemEditor({ item, kept, drawing, storeKey, record, navigation, save, onSaved, onNext }: EditorProps) {
  // Keep the input object, so that a reload never replaces readings while the user is measuring.
  const [input] = useState(() => new ItemInput(item, kept ?? record, drawing, Boolean(kept)));
  useKeptReadings(input, storeKey);
  // When the bill has been sent, it is reloaded with the uploaded photos.
  useEffect(() => input.replaceUploadedFiles(record.files), [input, record.files]);
  const sending = useRef(false);
  const isSending = useCallback(() => sending.current, []);

  const send = async (then: () => void) => {
    Keyboard.dismiss();
    const refusal = refusalOf(input);
    if (refusal) return Toast.info(refusal, 2);
    if (sending.current) return;
    // The page may show older readings than another device has saved since. Without a change, they must not replace them.
    if (!input.isChanged) return then();
    sending.current = true;
    const place = presentPlace();
    await waitForUploads([{ value: input.files }]);
    // Photos that still wait on the device may take minutes. Readings entered meanwhile would be lost, so block the page.
    Toast.loading('', 0);
    const { itemId, itemName } = record;
    const files = await attempt(sendFiles(input.files), t('上传图片失败'));
    const saving = async () => {
      place.check();
      return (await save({ itemId, itemName, ...input.toRecord(), files })) ?? '';
    };
    const notice = files && (await attempt(saving(), t('保存测量数据失败')));
    sending.current = false;
    if (notice === undefined) return;
    Toast.hide();
    if (notice) Toast.info(notice, 2);
    input.markUnchanged();
    then();
  };
  return (
    <ItemForm
      {...{ input, navigation, isSending }}
      actions={[
        ...(onNext ? [{ text: t('下一项'), tone: 'second' as const, onPress: () => void send(onNext) }] : []),
        { text: t('保存'), tone: 'main', onPress: () => void send(onSaved) },
      ]}
    />
  );
}

/** Loads the item's standard and unsaved readings. */
function ItemLoader(props: Omit<EditorProps, 'item' | 'kept'>) {
  const { storeKey, record } = props;
  const {
    record: loaded,
    error,
    retry,
  } = useRecord({
    load: async () => {
      const [item, kept] = await Promise.all([loadStandard(record.itemId), loadReadings(storeKey)]);
      return { item, kept };
    },
    query: null,
  });
  if (loaded) return <ItemEditor {...props} {...loaded} />;
  return error ? <NoDataView text={t('获取细项标准失败')} onPress={retry} /> : <LoadingView />;
}

function Measuring({ navigation, route, records, drawing, error, retry, save }: Props & Items) {
  const { id, isReview } = route.params;
  const [itemId, setItemId] = useState(route.params.itemId);
  const index = records?.findIndex((one) => sameId(one.itemId, itemId)) ?? -1;
  const [record, next] = records?.slice(index, index + 2) ?? [];
  const close = () => storage.goBack(navigation, route.key);
  const content = () => {
    if (error || !record || index < 0) return <PendingView error={error} onRetry={retry} />;
    return (
      <ItemLoader
        key={itemId}
        {...{ record, drawing, navigation, save }}
        storeKey={readingsKey(id, itemId, isReview)}
        onSaved={close}
        onNext={next && (() => setItemId(next.itemId))}
      />
    );
  };
  return (
    <Page
      navigation={navigation}
      column="reading"
      title={index < 0 ? '' : `${index + 1}/${records?.length}`}
      right={<BleStatusButton />}
    >
      {content()}
    </Page>
  );
}

function MeasureBill(props: Props) {
  const { id } = props.route.params;
  const { bill, error, retry } = useMeasurement(id);
  const records = bill && (bill.inspectionInfo.items ?? []);
  return (
    <Measuring
      {...props}
      {...{ records, error, retry }}
      drawing={bill?.inspectionInfo}
      save={(record) => saveItem(id, records ?? [], record)}
    />
  );
}

function MeasureAgain(props: Props) {
  const review = useReview(props.route.params.id);
  const [submitKey] = useState(newKey);
  return (
    <Measuring
      {...props}
      {...review}
      drawing={review.bill?.inspectionInfo}
      save={(record) => saveReviewItem(review, record, submitKey)}
    />
  );
}

/** Enters the readings of a bill or its review, one item after the other. */
export default function MeasurementRecordAddPage(props: Props) {
  return props.route.params.isReview ? <MeasureAgain {...props} /> : <MeasureBill {...props} />;
}
