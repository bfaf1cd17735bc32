import type { StepPageProps } from '#/records';
import { getInternalNode, type InternalNode, updateInternalNode } from '#/services/dashboards/internalPlans';
import { PicturePage } from '../nodes/PicturePage';
import { publishInternalNodes } from '../toDo';
import InternalNodeDetailPage from './InternalNodeDetailPage';
import { headOf } from './node';

const PHOTO_DELAY = 2000;

/** Adds a photo of a node's progress. A closed node is only shown. */
export default function NodePicturePage(props: StepPageProps<{ item: InternalNode; isEdit?: boolean }>) {
  const { item: node, isEdit } = props.route.params;
  if (!isEdit) return <InternalNodeDetailPage navigation={props.navigation} route={{ params: node }} />;
  return (
    <PicturePage<InternalNode>
      {...props}
      load={() => getInternalNode(node)}
      head={headOf(node)}
      pictureOf={({ attachmentDescription, files = [] }) => ({ description: attachmentDescription, files })}
      required
      save={async ({ description, files }, _now, submitKey) => {
        await updateInternalNode(node.projectId, node.id, { attachmentDescription: description, files }, submitKey);
        publishInternalNodes();
        // The server's lists may take a moment to contain a new photo.
        setTimeout(publishInternalNodes, PHOTO_DELAY);
      }}
    />
  );
}
