/*
 * Lets the user pick a design stage and a version, then opens the file chooser with both. The
 * stages are loaded first, and the `baseUrl` of the selected stage decides which versions are
 * loaded after them. The state holds just an index and a version id. The stage and version objects
 * are derived from the loaded records on each render, so a choice that no longer fits the records
 * falls back by itself.
 */
import { useState } from 'react';
import { ScrollView, StatusBar, StyleSheet, View } from 'react-native';
import { ActionSheetSelectView } from '#/choosers/ActionSheetSelectView';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/records';
import { PendingView } from '#/transport/network/PendingView';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { latestOf, type OfflineFileParams, versionTitle } from './params';
import { fetchStage, fetchVersion } from './stages';

interface Props {
  navigation: Navigator;
  /** Settings rows pass the same parameters in their `config`. */
  route: { params?: OfflineFileParams & { config?: OfflineFileParams } };
}

/**
 * Looked up by `dataType`, while the stages are loaded by `type`, so the title and the content
 * depend on separate parameters.
 */
const titles: Record<string, string> = { 图纸文件: '单体图纸', 模型文件: '单体模型' };

/** The user chooses the design stage and the version of the files. */
export default function StageSelectPage({ navigation, route: { params } }: Props) {
  // Direct parameters win over those in `config`. Taking `config` out here keeps it from being
  // passed on to the file chooser with the rest of `given`.
  const { config, ...given } = { ...params?.config, ...params };
  const { type = 'MODEL', dataType = '' } = given;
  const [stageIndex, chooseStage] = useState(0);
  const [versionId, chooseVersion] = useState('');
  const stages = useRecords({ load: () => fetchStage(type), query: type, keyOf: ({ code }) => code });
  const stage = stages.records[stageIndex];
  const baseUrl = stage?.baseUrl;
  const versions = useRecords({
    // Without a stage there is no address to ask, so the list of versions stays empty instead of
    // failing.
    load: async () => (baseUrl ? fetchVersion(baseUrl) : []),
    query: baseUrl,
    keyOf: (version) => String(version.versionId),
  });
  // After a change of stage, `versionId` may still hold an id of the previous one. It is then not
  // found here, and the latest version of the new stage is used.
  const chosen = versions.records.find((one) => String(one.versionId) === versionId);
  const version = chosen ?? latestOf(versions.records);

  // The checks run in the order of the choices on the page, so a missing stage is reported before
  // a missing version.
  const open = () => {
    if (!stage?.baseUrl) Toast.info(t('请选择设计阶段'));
    else if (!version) Toast.info(t('请选择版本'));
    else {
      const { docType } = stage;
      // A `fileId` of 0 makes the file chooser start at the top of the tree. `place` is spread
      // last below, so it overrides parameters of the same name in `given`.
      const place = { docType, baseUrl, version, versionList: versions.records, fileId: 0 };
      storage.pushNext(navigation, 'BimFileChooserOfflinePage', { ...given, ...place });
    }
  };

  // A failure to load the stages replaces the whole content, since nothing can be chosen without
  // them. A failure to load the versions replaces just the second selector.
  const content = () => {
    if (!stages.page) return <PendingView error={stages.error} onRetry={stages.retry} />;
    return (
      <>
        <ScrollView style={styles.page} contentContainerStyle={[inColumn.form, styles.choices]}>
          <ActionSheetSelectView
            title={t('设计阶段')}
            showRequired
            dataList={stages.records}
            selectIndex={stageIndex}
            selectCallback={(next) => chooseStage(stages.records.indexOf(next))}
          />
          {versions.error ? (
            // Keep the list of stages, because the user may have access to another one.
            <FailedView error={versions.error} onRetry={versions.retry} />
          ) : (
            <ActionSheetSelectView
              title={t('版本')}
              showRequired
              dataList={versions.records}
              selectIndex={version ? versions.records.indexOf(version) : 0}
              getItemName={versionTitle}
              selectCallback={(next) => chooseVersion(String(next.versionId))}
            />
          )}
        </ScrollView>
        <FootBar actions={[{ text: t('查看文档'), tone: 'main', onPress: open }]} />
      </>
    );
  };
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={t(titles[dataType] ?? '')} onBack={() => storage.goBack(navigation)} />
      {content()}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page }, choices: { flexGrow: 1 } });
