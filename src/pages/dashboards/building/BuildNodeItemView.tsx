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

interface Props {
  node: BuildingNode;
  /** The user works for the contractor of this section. */
  isOwn: boolean;
}

/** The card of a building's node. After the node is finished, the card stays until the next reload. */
export function BuildNodeItemView({ node, isOwn }: Props) {
  const hasAuthority = isOwn && predicates.isBuildNodeModifyAll() && isOpen(node);
  return (
    <RecordCard
      header={<NodeHeader node={node} words={buildingStates} />}
      label={node.name}
      onPress={() => storage.pushNext(null, 'BuildNodeDetailPage', { item: node, hasAuthority })}
      actions={
        hasAuthority
          ? [
              { text: t('现场照片'), onPress: () => storage.pushNext(null, 'BuildNodePicturePage', { item: node }) },
              {
                text: t('任务完成'),
                tone: 'main',
                onPress: () => chooseFinish(node, (saved) => showSaved(keepRow(node), saved)),
              },
            ]
          : []
      }
    >
      <NodeDates node={node} objectId={node.objectId} />
    </RecordCard>
  );
}
