import { useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import type { DocVersion } from '#/services/documents';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { DocVersionItemView } from './DocVersionItemView';
import { loadVersions, type VersionSource, versionKey, versionSource } from './versionSource';

export interface VersionViewProps {
  /** The menu entry of the module. */
  menuId?: Id;
  /** The root navigation, if the view is part of another page. */
  navigation?: MaybeNavigator;
  style?: StyleProp<ViewStyle>;
}

type OpenVersion = (
  navigation: MaybeNavigator,
  source: VersionSource,
  version: DocVersion,
  all: readonly DocVersion[],
) => void;

/** Opens the files of a version. */
export const openVersion: OpenVersion = (navigation, { baseUrl, docType, moduleCode }, versionItem, dataList) =>
  storage.pushNext(navigation, 'SimpleDocEntryPage', {
    title: versionItem.versionName,
    item: { baseUrl, docType, moduleCode, versionItem, dataList },
  });

/** Opens the page on which the user chooses a building of the version's integrated models. */
export const openIntegration: OpenVersion = (navigation, { moduleCode }, versionItem) =>
  storage.pushNext(navigation, 'SimpleDocIntegrationBuildingPage', { item: { versionItem, moduleCode } });

function VersionList({ menuId, navigation, style, open }: VersionViewProps & { open: OpenVersion }) {
  const [source] = useState(() => versionSource(menuId));
  const [opened, setOpened] = useState<Id>();
  const list = useRecords({ load: () => loadVersions(source), query: null, keyOf: versionKey });
  return (
    <RecordList
      list={list}
      style={[styles.list, style]}
      contentStyle={styles.rows}
      renderRow={({ item }) => (
        <DocVersionItemView
          version={item}
          selected={sameId(item.versionId, opened)}
          onPress={() => {
            setOpened(item.versionId);
            open(navigation, source, item, list.records);
          }}
        />
      )}
    />
  );
}

/** The versions of a module's drawings or models. */
export const DocVersionView = (props: VersionViewProps) => <VersionList {...props} open={openVersion} />;

/** The versions of a module, with links to their integrated models. */
export const DocIntegrationVersionView = (props: VersionViewProps) => <VersionList {...props} open={openIntegration} />;

const styles = StyleSheet.create({
  list: { backgroundColor: color.page },
  rows: { ...inColumn.form, paddingTop: 10 },
});
