import type { StepPageProps } from '#/records';
import { type InternalNode, updateInternalNode } from '#/services/dashboards/internalPlans';
import { PicturePage } from '../nodes/PicturePage';
import { tellInternalNodes } from '../toDo';
import InternalNodeDetailPage from './InternalNodeDetailPage';
import { headOf } from './node';

/** Shows on site how far a node is. Of one that is closed the photo can only be looked at. */
export default function NodePicturePage(props: StepPageProps<{ item: InternalNode; isEdit?: boolean }>) {
  const { item: node, isEdit } = props.route.params;
  if (!isEdit) return <InternalNodeDetailPage navigation={props.navigation} route={{ params: node }} />;
  return (
    <PicturePage
      {...props}
      node={node}
      head={headOf(node)}
      description={node.attachmentDescription}
      files={node.files ?? []}
      required
      save={async ({ description, files }, submitKey) => {
        await updateInternalNode(node.projectId, node.id, { attachmentDescription: description, files }, submitKey);
        tellInternalNodes();
      }}
    />
  );
}
