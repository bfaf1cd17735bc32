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

/** The server leaves out what is empty now, such as a photo that was taken away. */
export const showSaved = (row: KeptRow, saved: BuildingNode): void =>
  row.show({ description: undefined, objectId: undefined, actualEndDate: undefined, ...saved });

/** Shows on the card of a node what becomes of it, however often that is told. */
const shownOnCard = (node: BuildingNode) => {
  let row: KeptRow | undefined;
  return (saved: BuildingNode) => {
    // The list has another record in the place of `node` once something has been shown.
    row ??= keepRow(node);
    showSaved(row, saved);
  };
};

interface Props {
  node: BuildingNode;
  /** The user works for the contractor. */
  isOwn: boolean;
}

/** A node of a building. Once it is finished the card stays and says so. */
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
