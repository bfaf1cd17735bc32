/*
 * Shows one registered device and lets the user delete it. The list passes the whole device in the
 * route, so nothing is loaded here and the page shows the data as it was when the card was
 * pressed. After a successful deletion the page closes itself and announces the change.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, deleteAction, InfoRows, perform } from '#/records';
import { equipmentManagementDelete, type RegisteredEquipment } from '#/services/materials';
import { Media } from '../FacilityHistoryView';
import { notifyUpdate } from './changes';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { params: { item: RegisteredEquipment } } };
}

/** A device of the register. */
export default function EquipmentManagementDetailPage({ navigation, route }: Props) {
  // The params are nested twice, as the list page passes them. The rest object, photos, holds
  // every remaining property of the device, of which the two lists of files are used.
  const { id = '', equipmentName, personName, deptName, ...photos } = route.params.params.item;
  const close = () => storage.goBack(navigation, route.key);
  const remove = async () => {
    const texts = { done: t('删除成功'), failed: t('删除失败') };
    // A deletion that did not succeed leaves the page open and announces nothing.
    if (!(await perform(() => equipmentManagementDelete({ id }), texts))) return;
    close();
    notifyUpdate();
  };
  // The standard action supplies the button, and its question is replaced below by one that names
  // the device.
  const deletion = deleteAction(() => void remove());
  return (
    <DetailFrame
      title={t('设备详情')}
      onBack={close}
      actions={[
        {
          ...deletion,
          question: {
            title: t('是否确认删除？'),
            text: `“${equipmentName}”\n${t('一旦删除将无法恢复！')}`,
            confirm: t('删除'),
          },
        },
      ]}
    >
      <InfoRows
        rows={[
          { leftTitle: `${t('设备名称')}:`, content: equipmentName },
          { leftTitle: `${t('填报人')}:`, content: personName },
          { leftTitle: `${t('填报部门')}:`, content: deptName },
        ]}
      />
      <Media title={t('设备合格证、出厂证')} files={photos.certificateFiles} />
      <Media title={t('设备照片')} files={photos.livePictures} />
    </DetailFrame>
  );
}
