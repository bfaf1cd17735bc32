import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, space } from '#/core/tokens';
import { sendFiles } from '#/pages/common/bills/sendFiles';
import type { Field, Values } from '#/pages/common/forms/engine';
import { DetailLinkRow } from '#/pages/common/forms/rows/DetailLinkRow';
import { viewField } from '#/pages/common/forms/viewField';
import { ImageChooserView } from '#/pages/common/media/ImageChooserView';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { Person, UserListItem } from '#/pages/common/people/records';
import { StepPage, type StepPageProps } from '#/pages/common/records';
import {
  createSubmitMeasurementRectification,
  getMeasurementInventoryDetail,
  type MeasurementBill,
  measurementRectificationAssignment,
} from '#/services/measurement';
import { OfflineStateUtil } from '#/services/network';
import { WaterMarkManager } from '#/services/photoWatermark';
import { Toast } from '#/widgets/Toast';
import { change } from '../bill/billActions';
import { MEASUREMENTS_CHANGED } from '../bill/changes';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';

interface Params {
  qualityCheckListId: Id;
}

const photosField = (): Field => ({
  dataKey: 'files',
  render: (field, choose) => (
    <View style={styles.photos}>
      <ImageChooserView
        role="group"
        aria-label={t('现场照片')}
        files={field.value as MediaFile[] | undefined}
        needUpload
        needLoading={false}
        watermarkSetting={WaterMarkManager.getQualityMeasurementWatermarkSetting()}
        onChange={(files) => choose(files)}
      />
    </View>
  ),
  convert: (files) => ({ files }),
});

const assignedField = (names: string): Field => ({
  dataKey: '',
  render: () => <DetailLinkRow title={t('当前被分派人：')} content={names} hideArrow />,
});

const fields = (assigned: readonly { userNameTo?: string }[] = []): Field[] => {
  const names = assigned.flatMap(({ userNameTo }) => userNameTo || []).join();
  return [
    viewField('TextareaView', {
      dataKey: 'description',
      props: { title: t('现场情况描述'), placeholder: t('现场情况描述...'), maxLength: 255 },
      convert: (description) => ({ description }),
    }),
    photosField(),
    ...(names ? [assignedField(names)] : []),
  ];
};

/** Lets the user choose somebody else of the responsible firm, who has not been asked yet. */
function chooseAssignee({ inspectionInfo }: MeasurementBill, navigation: Navigator, take: (person: Person) => void) {
  const { constructionCompanyId, responsibleUserId, assignmentUsers = [] } = inspectionInfo;
  const isTaken = (id?: Id) =>
    sameId(id, responsibleUserId) || assignmentUsers.some(({ userIdTo }) => sameId(id, userIdTo));
  const item: UserListItem = {
    selectedUsers: [...assignmentUsers.map(({ userIdTo }) => ({ userId: userIdTo })), { userId: storage.loadTenant() }],
    userTypes: ['SGDW'],
    single: true,
    filter: ({ userId, id, deptId, coperationCorpId }, isCurrentUser) =>
      !isCurrentUser && sameId(deptId ?? coperationCorpId, constructionCompanyId) && !isTaken(userId ?? id),
    onUserSelected: ([person]) => person && take(person),
  };
  storage.pushNext(navigation, 'UserListPage', { item });
}

const send = async (
  { description = '', files: photos }: Values,
  { inspectionInfo: { id }, progressInfos }: MeasurementBill,
  submitKey: string,
) => {
  Toast.loading(t('加载中...'), 0, undefined, true);
  const files = await sendFiles(photos as MediaFile[] | undefined).catch(() => undefined);
  if (!files) {
    Toast.fail(t('上传图片失败！'), 1);
    return false;
  }
  const flawId = progressInfos.at(-1)?.id ?? id;
  const record = { description: String(description), inspectionId: id, flawId, files };
  const submit = () => createSubmitMeasurementRectification(storage.loadProject(), record, submitKey);
  if (!(await change(submit, t('提交失败')))) return false;
  Toast.success(t('提交成功'), 1);
  return true;
};

const Details = ({ detail }: { detail: MeasurementBill }) => <MeasurementDetailView bill={detail} readonly />;

/** What was done about the readings that had failed. */
export default function MeasurementRectificationCreatePage({ navigation, route }: StepPageProps<Params>) {
  const assign = (bill: MeasurementBill, close: () => void) => () =>
    chooseAssignee(bill, navigation, async ({ userId, id: memberId, userName, name }) => {
      const [userIdTo, userNameTo] = [userId ?? memberId, userName ?? name];
      if (!userIdTo || !userNameTo) return Toast.info(t('未选择分派人'), 1);
      const hand = () =>
        measurementRectificationAssignment(storage.loadProject(), {
          inspectionId: bill.inspectionInfo.id,
          assignmentUsers: [{ userIdTo, userNameTo }],
        });
      if (!(await change(hand, t('任务分派失败')))) return;
      Toast.success(`${t('任务分派成功, 整改任务已分派给')}${userNameTo}`, 2, close, true);
    });

  return (
    <StepPage
      {...{ navigation, route }}
      title={t('整改')}
      question="unsaved"
      load={async () => {
        const bill = (await getMeasurementInventoryDetail(storage.loadProject(), route.params.qualityCheckListId))
          ?.data;
        return bill?.inspectionInfo && bill;
      }}
      reloadOn={[MEASUREMENTS_CHANGED]}
      fields={(_form, { inspectionInfo }) => fields(inspectionInfo.assignmentUsers)}
      send={send}
      buttons={({ detail, close }) => [
        ...(OfflineStateUtil.isOnLine() ? [{ text: t('分派任务'), onPress: assign(detail, close) }] : []),
        { text: t('提交'), tone: 'main' },
      ]}
      Details={Details}
    />
  );
}

const styles = StyleSheet.create({
  photos: { marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
});
