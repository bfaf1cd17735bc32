/*
 * Shows the form for adding a device with its name, certificates and pictures, and sends it after
 * a confirmation. The record form builds the fields from makeFields and calls send with their
 * values. Sending first prepares both lists of files, then posts the device, and finally tells the
 * user and announces the change. Until the form is ready, a loading view takes its place.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { needed, textLine } from '#/forms/plainFields';
import type { MediaFile } from '#/media/files/mediaFile';
import { attachFiles } from '#/media/files/sendFiles';
import { FormView, type StepPageProps, submitAction, useRecordForm } from '#/records';
import { equipmentManagementAdd } from '#/services/materials';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { photos } from '../fields';
import { notifyUpdate } from './changes';

/**
 * All three fields are required, and each has its own message for a missing value. Each list of
 * photos takes at most 3 files instead of the usual 9.
 */
const makeFields = () => [
  needed(
    textLine('equipmentName', {
      title: t('设备名称'),
      placeholder: t('设备名称(必填项)'),
      required: true,
      maxLength: 30,
    }),
    t('请输入设备名称'),
  ),
  photos('certificateFiles', { title: t('设备合格证、出厂证'), missing: t('请上传设备合格证、出厂证'), max: 3 }),
  photos('livePictures', { title: t('设备照片'), missing: t('请上传设备照片'), max: 3 }),
];

/** Adds a device to the register. */
export default function EquipmentManagementAddPage({ navigation, route }: StepPageProps) {
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    makeFields,
    send: async (values, { submitKey }) => {
      Toast.loading(t('请耐心等待'), 0);
      // Both lists are processed at the same time, and the results keep the order of the input. If
      // either fails, Promise.all rejects and the device is not posted.
      const [certificateFiles, livePictures] = await Promise.all(
        [values.certificateFiles, values.livePictures].map((files) => attachFiles(files as MediaFile[])),
      );
      const own = { projectId: storage.loadProject(), tenantId: storage.getTenantId() };
      // The processed files and the ids come after the form values in the spread, so they replace
      // entries with the same name.
      await equipmentManagementAdd({ props: { ...values, certificateFiles, livePictures, ...own } }, submitKey);
      Toast.success(t('提交成功'), 1.5);
      // Reached only if the request has not thrown, so a failed one neither reports success nor
      // announces a change.
      notifyUpdate();
      return true;
    },
  });
  const question = { title: t('是否确认提交？'), text: '', confirm: t('提交') };
  return (
    <Page navigation={navigation} title={t('添加设备')}>
      {isReady ? (
        <FormView form={form} actions={[submitAction(form, { text: t('提交'), tone: 'main', question })]} />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}
