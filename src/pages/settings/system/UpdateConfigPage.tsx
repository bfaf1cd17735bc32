/*
 * Edits the record that offers new builds, as JSON text. A load button fetches the record and sets
 * the mode, normal or quiet. The replace buttons of that mode then merge entries made from this
 * build into the text, and nothing is sent until the update button has asked for the access
 * password. The write reads the server's record once more and stops if its text differs from the
 * loaded one.
 */
import { useCallback, useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { type AppVersionRecord, getAppUpdateConfig, setAppUpdateConfig } from '#/services/tenantConfigs';
import { markRepliesStale } from '#/transport/responseCache';
import { Toast } from '#/widgets/overlay/Toast';
import { askForAccess } from './askForAccess';
import { ConfigEditorPage } from './config/ConfigEditorPage';
import { parseRecord, showConfigFailure, toText } from './config/configRecord';
import { type Entries, newEntries } from './config/versionEntries';

/**
 * Resolves to text instead of a record, so that `write` can compare two reads as strings.
 */
const read = async (): Promise<string> => {
  // Each project caches its own reply, which may be older than the last change.
  markRepliesStale('/construction-basic/tenantConfig');
  // Saving a stored copy would undo the changes of other users.
  const { data, failed } = await getAppUpdateConfig({ forceFetch: true });
  // Without this, a failed reply that has no data would be shown as `{}`, ready to be saved.
  if (failed) throw new Error(t('加载失败'));
  return toText(data ?? {});
};

/**
 * What belongs to one load. It is a single state, so the text, its baseline and the mode change
 * together.
 */
interface Loaded {
  text: string;
  /** The text as loaded from the server. */
  seen: string;
  title: string;
  /** Only users who search for updates are told about the new build. */
  isQuiet: boolean;
}

/** The build that the users of all tenants are offered. It is protected by the access password. */
export default function UpdateConfigPage({ navigation }: { navigation: MaybeNavigator }) {
  const [loaded, setLoaded] = useState<Loaded>();
  // Both modes load the same record; `isQuiet` only decides which replace buttons will accept it.
  // If the load fails, the earlier text and mode stay.
  const load = useCallback(
    (isQuiet: boolean) =>
      read().then(
        (text) => setLoaded({ text, seen: text, isQuiet, title: t('当前产品配置') }),
        showConfigFailure('获取新配置失败！！！'),
      ),
    [],
  );
  useEffect(() => void load(false), [load]);

  const replace = (text: string, kind: keyof typeof newEntries, isQuiet: boolean) => ({
    text: t(text),
    onClick: () => {
      const record = loaded && parseRecord(loaded.text);
      // A button needs a load of its own mode: after `load(false)`, the quiet buttons only show
      // the message. Before the first load, undefined differs from both modes.
      if (loaded?.isQuiet !== isQuiet || !record) {
        Toast.info(t(isQuiet ? '预升级操作前请加载一次最新有效数据' : '升级操作前请加载一次最新有效数据'));
        return;
      }
      // `Object` turns a missing or null `data` into an empty object, so entries can also be added
      // to an empty record.
      const data = Object(record.data) as Entries;
      // Entries under other keys stay as they are. An entry of this kind is replaced whole, and
      // keeps only the values that `newEntries` takes over from it.
      const next = { ...record, data: { ...data, ...newEntries[kind](data, isQuiet) } };
      // `seen` keeps the server's text, which `write` still needs. As the new text is stored here,
      // Android and iOS entries can be replaced one after the other.
      setLoaded({ ...loaded, text: toText(next), title: t('当前产品配置（未提交）') });
    },
  });
  const write = async (record: object, { seen, isQuiet }: Loaded) => {
    if ((await read()) !== seen) throw new Error(t('配置已被修改，请重新加载'));
    await setAppUpdateConfig(record as AppVersionRecord);
    // Loads in the same mode, so its replace buttons keep working, and the next write is compared
    // with the record just stored.
    await load(isQuiet);
    Toast.info(t('操作成功'));
  };
  const update = () => {
    const record = loaded && parseRecord(loaded.text);
    if (record) askForAccess(() => void write(record, loaded).catch(showConfigFailure('操作失败！！！')));
    else Toast.info(t('数据格式错误'));
  };
  const quietly = t('不修改versionCode和version配置，不会自动提示，需要用户主动检查更新');
  return (
    <ConfigEditorPage
      navigation={navigation}
      title={t('升级推送配置')}
      heading={`${loaded?.title} ${t('推送版本配置内容:')}`}
      text={loaded?.text}
      onChange={(text) => loaded && setLoaded({ ...loaded, text })}
      groups={[
        {
          title: t('升级相关操作（请执行前加载一次最新有效配置）：'),
          buttons: [
            { text: t('升级前加载当前有效配置'), onClick: () => void load(false) },
            replace('替换安卓配置', 'android', false),
            replace('替换苹果配置', 'ios', false),
            replace('替换关联应用配置', 'related', false),
          ],
        },
        {
          title: `${t('预升级相关操作（请执行前加载一次最新有效配置）：')}\n${quietly}`,
          buttons: [
            { text: t('预升级前加载当前有效配置'), onClick: () => void load(true) },
            replace('替换安卓配置(预升级)', 'android', true),
            replace('替换苹果配置(预升级)', 'ios', true),
            replace('替换关联应用配置(预升级)', 'related', true),
          ],
        },
        { title: t('数据操作：'), buttons: [{ text: t('更新配置'), onClick: update }] },
      ]}
    />
  );
}
