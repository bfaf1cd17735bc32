import { t } from '#/core/i18n';
import type { StepPageProps } from '#/records';
import { type BuildingNode, getBuildNode, updateBuildNode } from '#/services/dashboards/buildingPlans';
import { useKeptRow } from '#/widgets/lists/keepRow';
import { dayOf } from '../nodes/NodeFace';
import { PicturePage } from '../nodes/PicturePage';
import { showSaved } from './BuildNodeItemView';
import { placeOf } from './nodeTree';

interface Params {
  item: BuildingNode;
  /** Called with the node as the server has saved it. */
  onSaved?: (node: BuildingNode) => void;
}

/** Adds a photo and a text on the progress of a building. */
export default function BuildNodePicturePage(props: StepPageProps<Params>) {
  const { item: node, onSaved } = props.route.params;
  // If this page was opened from a card in a list, the card shows the photo too.
  const row = useKeptRow(node);
  return (
    <PicturePage<BuildingNode>
      {...props}
      load={() => getBuildNode(node)}
      head={[{ text: node.name, place: `${placeOf(node)}  ${t('计划完成日期：')}${dayOf(node.plannedEndDate)}` }]}
      pictureOf={({ description, objectId }) => ({ description, files: objectId ? [{ objectId }] : [] })}
      save={async (changes, now, submitKey) => {
        const saved = await updateBuildNode({ ...now, ...changes, objectId: changes.files[0]?.objectId }, submitKey);
        showSaved(row, saved);
        onSaved?.(saved);
      }}
    />
  );
}
