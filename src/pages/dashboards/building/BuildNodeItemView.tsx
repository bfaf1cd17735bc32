import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { RecordCard } from '#/records';
import { predicates } from '#/rights/predicates';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import { type KeptRow, keepRow } from '#/widgets/lists/keepRow';
import { NodeDates, NodeHeader, type StateWords } from '../nodes/NodeFace';
import { chooseFinish } from './finish';

export const buildingStates: StateWords = {
  FINISHED: '按时完成',
  DELAY_FINISHED: '逾期完成',
  UNFINISHED: '逾期未完成',
};

export const isOpen = ({ state }: BuildingNode) => state === 'UNFINISHED' || state === 'IN_PROGRESS';

/** The server omits empty values, such as a removed photo. Reset them, so that the card doesn't keep the old ones. */
export const showSaved = (row: KeptRow, saved: BuildingNode): void =>
  row.show({ description: undefined, objectId: undefined, actualEndDate: undefined, ...saved });

/** Returns a function that shows the node's changes on its card. It can be called repeatedly. */
const shownOnCard = (node: BuildingNode) => {
  let row: KeptRow | undefined;
  return (saved: BuildingNode) => {
    // After the first change the list contains another object instead of `node`, so keep the row.
    row ??= keepRow(node);
    showSaved(row, saved);
  };
};

interface Props {
  node: BuildingNode;
  /** The user works for the contractor of this section. */
  isOwn: boolean;
}

/** The card of a building's node. A finished node stays in the list. */
export function BuildNodeItemView({ node, isOwn }: Props) {
  const hasAuthority = isOwn && predicates.isBuildNodeModifyAll() && isOpen(node);
  const show = shownOnCard(node);
  return (
    <RecordCard
      header={<NodeHeader node={node} words={buildingStates} />}
      label={node.name}
      onPress={() => storage.pushNext(null, 'BuildNodeDetailPage', { item: node, hasAuthority })}
      actions={
        hasAuthority
          ? [
              {
                text: t('现场照片'),
                onPress: () => storage.pushNext(null, 'BuildNodePicturePage', { item: node, onSaved: show }),
              },
              { text: t('任务完成'), tone: 'main', onPress: () => chooseFinish(node, show) },
            ]
          : []
      }
    >
      <NodeDates node={node} objectId={node.objectId} />
    </RecordCard>
  );
}
