/*
 * List, entry form and detail page for the disinfection of public areas. The list opens with the
 * last week selected and hands a pressed record to the detail page whole, so that page loads
 * nothing. The form fixes time and operator by itself and asks only for area, place, method and
 * pictures. List and form share a topic, through which a saved record makes the list reload.
 */
import { StyleSheet } from 'react-native';
import { formatUnixtimestampMessage } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { space } from '#/core/tokens';
import { choiceLine } from '#/forms/choices/choiceLine';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import { ownTopic } from '#/platform/events';
import { DetailFrame, InfoRows, RecordCard } from '#/records';
import { predicates } from '#/rights/predicates';
import {
  type DisinfectionRecord,
  disinfectionSterilizationCommit,
  getDisinfectionSterilizationAreaDict,
  getDisinfectionSterilizations,
} from '#/services/siteRecords/healthRecords';
import type { UploadSourceFile } from '#/transport/uploads';
import { Toast } from '#/widgets/overlay/Toast';
import { fixedLine, photos } from '../base/fields';
import { days, inTimes, ownDays, since } from '../base/filters';
import { formPage } from '../base/formPage';
import { ListingPage, listing } from '../base/listing';
import { SitePhotos } from '../base/SitePhotos';
import { line } from './fields';

/**
 * The form names this as its topic and the list reloads on it, so both must use the same constant.
 */
const CHANGED = ownTopic('DisinfectionSterilization_update');
/** Today and the seven days before. For temperatures, today is one of the seven. */
const lastWeek = () => since(t('近7天'), 7);
const dayOf = (time?: number) => formatDate(time, 'yyyy-MM-dd');

const records = listing<DisinfectionRecord>({
  // inTimes converts the chosen filter values before they go into the request.
  load: (page, query) => getDisinfectionSterilizations(storage.loadProject(), page, 20, inTimes(query)),
  // The start values come from the same function as the first choice, so the list opens with
  // exactly that period.
  filters: () => ({
    cells: [days(() => [lastWeek(), since(t('近30天'), 30), ownDays()])],
    start: lastWeek().values,
  }),
  // The record is pushed under info.value, the shape that the detail page reads. The double
  // negation in the foot turns a count of 0 into false, since React Native cannot render a bare 0
  // outside a text.
  Card: ({ record, navigation }) => (
    <RecordCard
      title={record.areaName ?? ''}
      isName
      lines={[
        record.location,
        `${t('消杀时间：')}${dayOf(record.disinfectTime)}`,
        `${t('操作人：')}${record.operatorName ?? ''}`,
      ]}
      onPress={() =>
        storage.pushNext(navigation, 'DisinfectionSterilizationDetailPage', {
          info: { key: String(record.id), value: record },
        })
      }
      foot={
        !!record.files?.length && <SimpleNetImagesView allowSingle={false} files={record.files} style={styles.photos} />
      }
    />
  ),
  empty: () => t('暂无消杀记录'),
  reloadOn: CHANGED,
  add: {
    label: () => t('添加'),
    page: 'DisinfectionSterilizationNewPage',
    params: { isEdit: true },
    isAllowed: predicates.isDisinfectionSterilizationCreate,
  },
});

export const DisinfectionSterilizationListPage = ({ navigation }: { navigation: Navigator }) => (
  <ListingPage navigation={navigation} title={t('公共区域消杀')} records={records} />
);

/** The user, as the one who did the work. */
const operator = () => {
  // The user info may be absent. The operator then falls back to id '0' and an empty name, so the
  // form can still be built.
  const { accountInfo } = storage.loadUserInfo() ?? {};
  return accountInfo
    ? { operatorId: storage.getMemberId(), operatorName: accountInfo.name ?? '' }
    : { operatorId: '0', operatorName: '' };
};

export const DisinfectionSterilizationNewPage = formPage({
  title: () => t('消杀信息'),
  // The time is taken when the fields are built, so it shows when the entry was begun, not when it
  // was saved. Time and operator are fixed lines that the user does not fill in.
  fields: () => {
    // One message shared by the area and the two text lines.
    const missing = t('必填项');
    return [
      choiceLine({
        title: t('消杀区域'),
        load: getDisinfectionSterilizationAreaDict,
        names: ['areaCode', 'areaName'],
        missing,
      }),
      line('location', t('具体位置'), missing),
      line('disinfectType', t('消杀方式'), missing),
      fixedLine('disinfectTime', t('消杀时间'), Date.now(), formatUnixtimestampMessage),
      fixedLine('operatorName', t('操作人'), operator().operatorName),
      photos({ title: t('图片描述'), max: 9, isTitled: true }),
    ];
  },
  // The user gets this message when the form is refused because required fields are empty.
  refuse: () => Toast.info(t('请先填写必填字段，再提交！')),
  button: () => ({
    text: t('保存'),
    question: { title: t('是否确定保存？'), text: t('保存后将无法删除'), confirm: t('确定') },
  }),
  topic: CHANGED,
  // The files are taken out of the other values, because they are passed on with a type of their
  // own.
  send: async ({ files, ...entered }, { submitKey }) => {
    // The operator is spread after the entered values, so it replaces the name from the fixed line
    // and adds the id, which the form does not hold.
    const record = { ...entered, ...operator(), description: '', files: files as UploadSourceFile[] | undefined };
    // If this throws, the success message is skipped and true is not returned. The submitKey is
    // handed on with the record.
    await disinfectionSterilizationCommit(storage.loadProject(), record, submitKey);
    Toast.success(t('提交成功'), 2);
    return true;
  },
});

interface DetailProps {
  navigation: Navigator;
  /**
   * Matches what the card in the list pushes; another caller must wrap its record in the same way.
   */
  route: { key: string; params: { info: { value: DisinfectionRecord } } };
}

export function DisinfectionSterilizationDetailPage({ navigation, route }: DetailProps) {
  // This is the record as the list had it when the card was pressed.
  const { value: record } = route.params.info;
  return (
    <DetailFrame title={t('消杀记录详情')} onBack={() => storage.goBack(navigation, route.key)}>
      <InfoRows
        rows={[
          { leftTitle: t('消杀区域:'), content: record.areaName },
          { leftTitle: t('具体位置:'), content: record.location },
          { leftTitle: t('消杀时间'), content: dayOf(record.disinfectTime) },
          { leftTitle: t('消杀方式'), content: record.disinfectType },
          { leftTitle: t('操作人:'), content: record.operatorName },
        ]}
      />
      <SitePhotos files={record.files} />
    </DetailFrame>
  );
}

const styles = StyleSheet.create({ photos: { paddingHorizontal: space.card } });
