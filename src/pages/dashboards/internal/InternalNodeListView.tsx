/*
 * Loads the nodes that match a query page by page and shows them as cards under headings made of
 * their places. The event for internal nodes makes the list load again, so a page that changes a
 * node only has to publish it. What the user may do with a node is decided by the caller through
 * the actions.
 */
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
  /**
   * The query without a page number, which is added for each request.
   */
  params: InternalNodeQuery;
  /** The actions that the user has for a node. */
  actionsOf?: (node: InternalNode) => RecordAction[];
  /**
   * Lets the owner refresh what belongs to the list, as InternalNodePage does with departments and
   * rights that failed to load.
   */
  onReload?: () => void;
}

/** The nodes of departments, grouped by place. */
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
