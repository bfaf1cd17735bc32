/*
 * Shows the tenant's record as JSON text that can be edited and saved. A load fills both the
 * record as last seen and the text. An update parses the text, asks for the access password and
 * hands the seen and the edited record to `replaceRecord`, which refuses if the server no longer
 * holds the seen one.
 */
import { useCallback, useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { askForAccess } from './askForAccess';
import { ConfigEditorPage } from './config/ConfigEditorPage';
import { parseRecord, showConfigFailure, toText } from './config/configRecord';
import { readRecord, replaceRecord, type TenantRecord } from './tenantRecord';

/** The settings for all users of a tenant, as text. They are protected by the access password. */
export default function TenantConfigPage({ navigation }: { navigation: MaybeNavigator }) {
  // Typing changes only `text`. This record must stay as loaded, because the server's record is
  // compared with it before a write.
  const [seen, setSeen] = useState<TenantRecord>();
  const [text, setText] = useState('');
  const edited = parseRecord(text);

  const load = useCallback(async () => {
    const record = await readRecord();
    setSeen(record);
    setText(toText(record));
  }, []);
  const loadOrShowFailure = useCallback(() => load().catch(showConfigFailure('获取新配置失败！！！')), [load]);
  useEffect(() => void loadOrShowFailure(), [loadOrShowFailure]);

  const write = useOneAtATime(async (before: TenantRecord, next: TenantRecord) => {
    try {
      await replaceRecord(before, next);
      // The failure handler is the second argument of `then`, so a reload that fails after a
      // successful write is reported as a failed load, not as a failed write.
      await load().then(() => Toast.info(t('操作成功')), showConfigFailure('获取新配置失败！！！'));
    } catch (error) {
      showConfigFailure('操作失败！！！')(error);
    }
  });
  const update = () => {
    if (seen && edited) askForAccess(() => void write(seen, edited));
    else Toast.info(t(seen ? '数据格式错误' : '请先加载配置内容，加载后可以做修改'));
  };

  return (
    <ConfigEditorPage
      navigation={navigation}
      title={t('租户配置')}
      heading={`${t('当前租户配置')} ${t('租户自定义配置内容:')}`}
      text={seen && text}
      onChange={setText}
      groups={[
        {
          buttons: [
            { text: t('加载模块当前配置'), onClick: loadOrShowFailure },
            { text: t('更新模块配置'), onClick: update },
          ],
        },
      ]}
    />
  );
}
