import type { StepPageProps } from '#/records';
import { getInternalNode, type InternalNode, updateInternalNode } from '#/services/dashboards/internalPlans';
import { useKeptRow } from '#/widgets/lists/keepRow';
import { PicturePage } from '../nodes/PicturePage';
import InternalNodeDetailPage from './InternalNodeDetailPage';
import { headOf } from './node';

/** Adds a photo of a node's progress. A closed node is only shown. */
export default function NodePicturePage(props: StepPageProps<{ item: InternalNode; isEdit?: boolean }>) {
  const { item: node, isEdit } = props.route.params;
  const row = useKeptRow(node);
  if (!isEdit) return <InternalNodeDetailPage navigation={props.navigation} route={{ params: node }} />;
  return (
    <PicturePage<InternalNode>
      {...props}
      load={() => getInternalNode(node)}
      head={headOf(node)}
      pictureOf={({ attachmentDescription, files = [] }) => ({ description: attachmentDescription, files })}
      required
      save={async ({ description, files }, _now, submitKey) => {
        const picture = { attachmentDescription: description, files };
        // The list isn't reloaded, because the server may take a moment until its lists contain the photo.
        row.show({ ...picture, ...(await updateInternalNode(node.projectId, node.id, picture, submitKey)) });
      }}
    />
  );
}
