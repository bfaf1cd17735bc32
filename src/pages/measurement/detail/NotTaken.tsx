import { View } from 'react-native';
import { t } from '#/core/i18n';
import { CardAction, deleteAction, Notice } from '#/records';
import { measurementsChanged } from '../bill/changes';
import { discardForm, loadWaitingForm, type OpenedBill } from '../bill/loadBill';
import { Items } from './HistoryBlock';

/** Readings that are only on this device, because another user has submitted the bill. They can be read and deleted. */
export function NotTaken({ bill: { notTaken, inspectionInfo } }: { bill: OpenedBill }) {
  if (!notTaken) return null;
  const remove = async () => {
    const form = await loadWaitingForm(inspectionInfo.id);
    if (form) await discardForm(form);
    measurementsChanged();
  };
  return (
    <View>
      <Notice text={t('该单据已由他人提交，以下实测数据仅保存在本机，未能上传')} />
      <Items title={t('本机实测数据')} items={notTaken} />
      <CardAction action={{ ...deleteAction(() => void remove()), text: t('删除本机实测数据') }} />
    </View>
  );
}
