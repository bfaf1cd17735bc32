/*
 * Loads a facility configuration as text, lets the user edit it and writes it into the tenant's
 * record. A load button fills the state, the editor changes only its text, and the update parses
 * that text before it asks for access. Nothing is written until access is granted.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { inSourceTexts } from '#/core/settingTexts';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { kordanConfigData, tiveskoConfigData } from '#/core/tenantConfig/facilityPresets';
import { Toast } from '#/widgets/overlay/Toast';
import { askForAccess } from './askForAccess';
import { ConfigEditorPage } from './config/ConfigEditorPage';
import { type ConfigRecord, parseRecord, showConfigFailure, toText } from './config/configRecord';
import { readRecord, replaceRecord } from './tenantRecord';

const write = async (facilityConfig: ConfigRecord): Promise<void> => {
  // The facility settings are one field of a larger record. The current record is read first and
  // spread, so its other fields keep their values.
  const seen = await readRecord();
  await replaceRecord(seen, { ...seen, facilityConfig });
  // The record is already replaced at this point, so a failure of this second read gets its own
  // message instead of the one for a failed update.
  await readRecord().then(() => Toast.info(t('操作成功')), showConfigFailure('获取新配置失败！！！'));
};

/** The tenant's settings for accepting materials and devices. Editing starts from an existing configuration. */
export default function FacilityTenantConfigPage({ navigation }: { navigation: MaybeNavigator }) {
  const [loaded, setLoaded] = useState<{ title: string; text: string }>();
  const load = (text: string, title: string, record: () => object) => ({
    text: t(text),
    // The record is requested on the press, not while rendering, so a load takes the configuration
    // of that moment. It also replaces any edits made so far.
    onClick: () => setLoaded({ title: t(title), text: toText(inSourceTexts(record())) }),
  });
  const update = () => {
    // Empty in two cases: nothing was loaded, or the text could not be parsed. The message below
    // tells them apart by looking at the loaded state.
    const edited = loaded && parseRecord(loaded.text);
    if (edited) askForAccess(() => void write(edited).catch(showConfigFailure('操作失败！！！')));
    else Toast.info(t(loaded ? '数据格式错误' : '请先加载配置内容，加载后可以做修改'));
  };
  return (
    <ConfigEditorPage
      navigation={navigation}
      title={t('租户配置')}
      heading={`${loaded?.title} ${t('材设配置内容:')}`}
      text={loaded?.text}
      onChange={(text) => loaded && setLoaded({ ...loaded, text })}
      groups={[
        {
          buttons: [
            load('加载弥岚材设模块默认配置', '弥岚版本配置', () => tiveskoConfigData.facility),
            load('加载蔚汀材设模块默认配置', '蔚汀版本配置', () => kordanConfigData.facility),
            load('加载标准版材设模块默认配置', '标准版本配置', () => ({})),
            load('加载材设模块当前有效配置', '当前租户配置', () => TenantCustomConfig.facilityCustomConfig()),
            { text: t('更新材设模块配置'), onClick: update },
          ],
        },
      ]}
      note={t('请先加载配置内容，加载后可以做修改')}
    />
  );
}
