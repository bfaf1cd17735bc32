/*
 * Shows how much data is stored on the device and clears it on request. The size is measured once
 * after mounting. A press opens a question, and only its confirmation starts the clearing, which
 * then empties the size.
 */
import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { SettingRow, type SettingViewProps } from '#/shell/settingRows';
import { reachesServer } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { askToClear } from './askToClear';
import { clearLocalData, localDataSize } from './localData';

export function CleanItemView(props: SettingViewProps) {
  const [size, setSize] = useState('');

  useEffect(() => {
    localDataSize().then(setSize, (error: unknown) => logError('localDataSize', error));
  }, []);

  const clear = async () => {
    Toast.loading(t('清理中...'), 30);
    try {
      await clearLocalData();
      // Set without measuring again; a failed clearing skips this and leaves the old size visible.
      setSize('');
      Toast.success(t('清除成功'), 2);
    } catch (error) {
      logError('clearLocalData', error);
      Toast.info(t('清除失败'), 2);
    }
  };

  const ask = () => {
    // The connection only picks the wording here. Offline mode is a separate state, in which
    // askToClear refuses.
    const question = reachesServer()
      ? t('此操作将删除您已缓存的离线应用相关数据，确定清除吗？')
      : t('当前为离线状态，清理缓存后将导致部分数据遗失，页面会出现异常，不建议在离线模式下清理缓存！');
    void askToClear(question, t('清除'), () => void clear());
  };

  return <SettingRow {...props} extra={size} hideArrow onPress={ask} />;
}
