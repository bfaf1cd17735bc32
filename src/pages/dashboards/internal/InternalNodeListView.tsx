import { StyleSheet } from 'react-native';
import { storage } from '#/core/session';
import { type RecordAction, RecordCard } from '#/records';
import { getInternalNodes, type InternalNode, type InternalNodeQuery } from '#/services/dashboards/internalPlans';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NodeDates, NodeHeader } from '../nodes/NodeFace';
import { INTERNAL_NODES } from '../toDo';
import { internalStates, placeOf } from './node';

export const InternalNodeCard = ({ node, actions }: { node: InternalNode; actions?: RecordAction[] }) => (
  <RecordCard
    header={<NodeHeader node={node} words={internalStates} />}
    label={node.name}
    actions={actions}
    onPress={() => storage.pushNext(null, 'InternalNodeDetailPage', { ...node })}
  >
    <NodeDates node={node} objectId={node.files?.[0]?.objectId} />
  </RecordCard>
);

interface Props {
  params: InternalNodeQuery;
  /** What the user can do with a node. */
  actionsOf?: (node: InternalNode) => RecordAction[];
  onReload?: () => void;
}

/** Nodes of departments under their places, latest first. */
export function InternalNodeListView({ params, actionsOf, onReload }: Props) {
  const list = useRecords({
    load: (page, query) => getInternalNodes({ ...query, page }),
    query: params,
    reloadOn: [INTERNAL_NODES],
    onReload,
  });
  return (
    <RecordList
      list={list}
      titleOf={placeOf}
      cardWidth={380}
      contentStyle={styles.list}
      renderRow={({ item }) => <InternalNodeCard node={item} actions={actionsOf?.(item)} />}
    />
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
