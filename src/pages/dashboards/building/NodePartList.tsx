/*
 * Shows building nodes as a list with one row per plan part, each row holding a heading and the
 * part's nodes. The records of the caller's list go through partsOf, and the parts then take their
 * place in a copy of that list, so its other fields reach RecordList unchanged. useOwnSegments is
 * given the ungrouped nodes, and its answer goes to the node views as isOwn.
 */
import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { color, font, space } from '#/core/tokens';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import { AppText } from '#/widgets/AppText';
import { RecordList } from '#/widgets/lists/RecordList';
import type { Records } from '#/widgets/lists/useRecords';
import { BuildNodeItemView } from './BuildNodeItemView';
import { type NodePart, partsOf } from './nodeTree';
import { useOwnSegments } from './useOwnSegments';

/**
 * Replaces the key function of the caller's list, which expects a node and not a part.
 */
const keyOf = ({ key }: NodePart) => key;
const buildingOf = ({ place }: NodePart) => place;

interface Props {
  list: Records<BuildingNode>;
  /** Groups the parts by building. */
  byBuilding?: boolean;
  header?: ReactNode;
}

/** The nodes of buildings, grouped by the parts of their plans. */
export function NodePartList({ list, byBuilding, header }: Props) {
  const { records } = list;
  // Regroups when the records change, not on the extra render that follows once the own sections
  // are known.
  const parts = useMemo(() => partsOf(records), [records]);
  const isOwn = useOwnSegments(records);
  return (
    <RecordList<NodePart>
      list={{ ...list, records: parts, keyOf }}
      titleOf={byBuilding ? buildingOf : undefined}
      header={header}
      renderRow={({ item: { name, nodes } }) => (
        <View>
          <AppText role="heading" aria-level={2} style={styles.part}>
            {name}
          </AppText>
          {nodes.map((node) => (
            <BuildNodeItemView key={String(node.id)} node={node} isOwn={isOwn(node.segmentId)} />
          ))}
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  part: {
    paddingHorizontal: space.row,
    paddingVertical: 10,
    color: color.text,
    fontSize: font.value,
    fontWeight: 'bold',
  },
});
