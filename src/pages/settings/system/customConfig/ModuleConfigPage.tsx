/*
 * Lists the simple values of one module, and saves each change on its own. A load yields the
 * tenant's record and the settings in force: the record is what gets written back, while the
 * settings in force fill the list and supply groups that the record lacks. A change passes a
 * warning and the access password before `replaceRecord` checks that the record is still the
 * loaded one. A reload then shows the result.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { inColumn, space } from '#/core/tokens';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { InfoHeading, perform } from '#/records';
import { PendingView } from '#/transport/network/PendingView';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { useRecord } from '#/widgets/lists/useRecord';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';
import { askForAccess } from '../askForAccess';
import { readRecord, replaceRecord } from '../tenantRecord';
import { type ConfigField, type ConfigGroup, groupsOf, withSetting } from './groups';

/** All settings of a module that apply to the tenant. Each one can be changed separately. */
export function ModuleConfigPage({ moduleKey = '' }: { moduleKey?: string }) {
  const load = async () => {
    // Must finish first: it applies the record to `TenantCustomConfig`, from which the next lines
    // read the settings in force.
    const record = await readRecord();
    const { customConfig, safetyCustomConfig } = TenantCustomConfig;
    const inForce = moduleKey === 'safetyConfig' ? safetyCustomConfig() : customConfig(moduleKey);
    return { record, inForce, groups: groupsOf(inForce, [moduleKey]) };
  };
  // Counts the confirmations asked for. It is part of the key of each switch, so an increase
  // mounts the switches anew with their loaded values.
  const [asked, setAsked] = useState(0);
  const { record: loaded, error, retry, reload } = useRecord({ load, query: moduleKey });
  if (!loaded) return <PendingView error={error} onRetry={retry} />;

  // `path` starts with the module's key, as in `qualityConfig`, `form`, `images`.
  const change = ({ path }: ConfigGroup, { key }: ConfigField, value: ConfigField['value']) => {
    const write = async () => {
      // `withSetting` works on a copy. `loaded.record` has to stay unchanged, because
      // `replaceRecord` compares the server's record with it.
      const next = withSetting(loaded.record, loaded.inForce, path, { key, value });
      await perform(() => replaceRecord(loaded.record, next), { done: t('操作成功'), failed: t('操作失败！！！') });
      // Without a fresh record, the next change would be refused, since the server no longer holds
      // the one loaded before.
      reload();
    };
    // Until the change is saved, the switch shows the current value.
    setAsked(asked + 1);
    ActionModal.alertConfirm(
      t('确定要修改配置么？'),
      t('修改租户配置属于专业操作行为，可能影响到系统的正常运行，请谨慎操作！！！'),
      {},
      { text: t('确定'), onPress: () => askForAccess(() => void write()) },
    );
  };
  const askForValue = (group: ConfigGroup, field: ConfigField) => () => {
    // The current value decides the type of the new one, so a number is not stored as text.
    const isNumber = typeof field.value === 'number';
    const take = (text: string) => {
      const value = isNumber ? Number(text) : text;
      // For a number, `12` is taken as 12, while `12a` gives NaN and is dropped before any
      // question is asked.
      if (!Number.isNaN(value)) change(group, field, value);
    };
    const onPress = (_event: unknown, text: string) => take(text);
    ActionInputModal.showConfirm(field.name, null, {}, { onPress }, String(field.value), '', isNumber);
  };
  // A group that holds only subgroups has no fields and would leave a bare heading, so it is left
  // out. Its subgroups are entries of their own and still appear.
  return (
    <ScrollView contentContainerStyle={styles.content}>
      {loaded.groups
        .filter(({ fields }) => fields.length)
        .map((group) => (
          <View key={group.path.join('.')}>
            <InfoHeading text={group.name} />
            {group.fields.map((field) =>
              typeof field.value === 'boolean' ? (
                <ListRowSwitchItem
                  key={`${field.key} ${asked}`}
                  title={field.name}
                  switchValue={field.value}
                  onValueChange={(isOn) => change(group, field, isOn)}
                />
              ) : (
                <DetailLinkRow
                  key={field.key}
                  title={field.name}
                  content={String(field.value)}
                  onPress={askForValue(group, field)}
                />
              ),
            )}
          </View>
        ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { ...inColumn.form, paddingBottom: space.row } });
