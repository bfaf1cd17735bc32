/*
 * Loads the versions of a module in groups and shows each group as a bar that can be expanded. One
 * source, made from menuId, serves both for loading the groups and for opening a version or its
 * integrated model. Both ways of opening also receive the other versions of the same group, not
 * those of the whole module.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, inColumn, space } from '#/core/tokens';
import { reachesServer } from '#/transport/network/connection';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { ExpandableBar } from '#/widgets/ExpandableBar';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { DocVersionItemView } from './DocVersionItemView';
import { openIntegration, openVersion, type VersionViewProps } from './DocVersionView';
import { loadGroups, type VersionGroup } from './groups';
import { versionKey, versionSource } from './versionSource';

interface Props extends VersionViewProps {
  /** Adds links from the versions to their integrated models. */
  showIntegrateLink?: boolean;
}

/**
 * The list tells groups apart by code, so two groups with the same code would clash.
 */
const groupKey = ({ code }: VersionGroup) => code;

/** The versions of a module in groups. The first group that isn't empty is expanded. */
export function DocVersionGroupView({ menuId, navigation, showIntegrateLink, style }: Props) {
  // The initializer runs once, so the source stays the same object across renders. A later change
  // of menuId has no effect until the view is mounted anew.
  const [source] = useState(() => versionSource(menuId));
  const list = useRecords({ load: () => loadGroups(source), query: null, keyOf: groupKey });
  // Groups are compared by identity below, so first must come from the same records that are
  // rendered. With the sizes 0, 3 and 5, the second group is expanded. If all are empty, first is
  // undefined and none is.
  const first = list.records.find(({ versions }) => versions.length);
  // The connection is read during rendering without subscribing to it, so the links follow a
  // change only with the next render.
  const hasLink = showIntegrateLink && reachesServer();
  return (
    <RecordList
      list={list}
      style={[styles.list, style]}
      contentStyle={inColumn.form}
      renderRow={({ item: group }) => (
        <ExpandableBar title={group.name} accessory={group.versions.length} expand={group === first}>
          {group.versions.map((version) => (
            <View key={versionKey(version)}>
              <DocVersionItemView
                version={version}
                onPress={() => openVersion(navigation, source, version, group.versions)}
              />
              {hasLink && (
                <View style={styles.link}>
                  <StatusActionButton
                    text={t('集成模型')}
                    label={`${t('集成模型')} ${version.versionName}`}
                    noShadow
                    onClick={() => openIntegration(navigation, source, version, group.versions)}
                  />
                </View>
              )}
            </View>
          ))}
        </ExpandableBar>
      )}
    />
  );
}

/**
 * The negative margin pulls the link closer to its version, whose row already leaves a gap of 8
 * below itself.
 */
const styles = StyleSheet.create({
  list: { backgroundColor: color.page },
  link: { alignItems: 'flex-end', marginTop: -4, marginBottom: 12, marginRight: space.card },
});
