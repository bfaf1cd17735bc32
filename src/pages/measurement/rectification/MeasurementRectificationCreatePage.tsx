import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, space } from '#/core/tokens';
import { sendFiles } from '#/pages/common/bills/sendFiles';
import type { Field, FormNavigation } from '#/pages/common/forms/engine';
import { DetailLinkRow } from '#/pages/common/forms/rows/DetailLinkRow';
import { viewField } from '#/pages/common/forms/viewField';
import { ImageChooserView } from '#/pages/common/media/ImageChooserView';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { Person, UserListItem } from '#/pages/common/people/records';
import { FollowUpForm, FollowUpFrame, useRecordForm } from '#/pages/common/records';
import {
  createSubmitMeasurementRectification,
  type MeasurementBill,
  measurementRectificationAssignment,
} from '#/services/measurement';
import { OfflineStateUtil } from '#/services/network';
import { WaterMarkManager } from '#/services/photoWatermark';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { Toast } from '#/widgets/Toast';
import { change } from '../bill/billActions';
import { useMeasurement } from '../bill/useMeasurement';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: { qualityCheckListId: Id; isRecover?: boolean } };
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

const fields = (): Field[] => [
  viewField('TextareaView', {
    dataKey: 'description',
    props: { title: t('现场情况描述'), placeholder: t('现场情况描述...'), maxLength: 255 },
    convert: (description) => ({ description }),
  }),
  photosField(),
];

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

function RectificationForm({ navigation, route, bill }: Props & { bill: MeasurementBill }) {
  const { inspectionInfo, progressInfos } = bill;
  const { id } = inspectionInfo;
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    question: 'editing',
    makeFields: fields,
    send: async ({ description = '', files: photos }, { idempotencyKey }) => {
      Toast.loading(t('加载中...'), 0, undefined, true);
      const files = await sendFiles(photos as MediaFile[] | undefined).catch(() => undefined);
      if (!files) {
        Toast.fail(t('上传图片失败！'), 1);
        return false;
      }
      const flawId = progressInfos.at(-1)?.id ?? id;
      const record = { description: String(description), inspectionId: id, flawId, files };
      const submit = () => createSubmitMeasurementRectification(storage.loadProject(), record, idempotencyKey);
      if (!(await change(submit, t('提交失败')))) return false;
      Toast.success(t('提交成功'), 1);
      return true;
    },
  });

  const assign = () =>
    chooseAssignee(bill, navigation, async ({ userId, id: memberId, userName, name }) => {
      const [userIdTo, userNameTo] = [userId ?? memberId, userName ?? name];
      if (!userIdTo || !userNameTo) return Toast.info(t('未选择分派人'), 1);
      const send = () =>
        measurementRectificationAssignment(storage.loadProject(), {
          inspectionId: id,
          assignmentUsers: [{ userIdTo, userNameTo }],
        });
      if (!(await change(send, t('任务分派失败')))) return;
      form.leave();
      const close = () => storage.goBack(navigation, route.key);
      Toast.success(`${t('任务分派成功, 整改任务已分派给')}${userNameTo}`, 2, close, true);
    });
  const assigned = (inspectionInfo.assignmentUsers ?? []).flatMap(({ userNameTo }) => userNameTo || []);

  if (!isReady) return <LoadingView />;
  return (
    <FollowUpForm
      form={form}
      details={<MeasurementDetailView bill={bill} readonly />}
      actions={[
        ...(OfflineStateUtil.isOnLine() ? [{ text: t('分派任务'), onPress: assign }] : []),
        { text: t('提交'), tone: 'main', onPress: () => void form.submit() },
      ]}
    >
      {assigned.length > 0 && <DetailLinkRow title={t('当前被分派人：')} content={assigned.join()} hideArrow />}
    </FollowUpForm>
  );
}

/** What was done about the readings that had failed. */
export default function MeasurementRectificationCreatePage(props: Props) {
  const { navigation, route } = props;
  const { bill, error, retry } = useMeasurement(route.params.qualityCheckListId);
  return (
    <FollowUpFrame title={t('整改')} onCancel={() => storage.goBack(navigation)}>
      {bill ? (
        <RectificationForm {...props} bill={bill} />
      ) : error ? (
        <FailedView error={error} onRetry={retry} />
      ) : (
        <LoadingView />
      )}
    </FollowUpFrame>
  );
}

const styles = StyleSheet.create({
  photos: { marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
});
