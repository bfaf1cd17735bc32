import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, type RecordAction, RecordHead } from '#/records';
import { predicates } from '#/rights/predicates';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import { useKeptRow } from '#/widgets/lists/keepRow';
import { NodeDays } from '../nodes/NodeDays';
import { buildingStates, isOpen, showSaved } from './BuildNodeItemView';
import { chooseFinish } from './finish';
import { placeOf } from './nodeTree';
import { useOwnSegments } from './useOwnSegments';

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: {
      item: BuildingNode;
      /** Whether the user may finish the node and add a photo. */
      hasAuthority?: boolean;
    };
  };
}

/** A node of a building, with its dates and its photo. */
export default function BuildNodeDetailPage({ navigation, route }: Props) {
  const { item, hasAuthority } = route.params;
  const [node, setNode] = useState(item);
  // The list may not know yet whose node this is, so check it here again.
  const [nodes] = useState([item]);
  const isOwn = useOwnSegments(nodes);
  const mayAct = hasAuthority || (isOwn(item.segmentId) && predicates.isBuildNodeModifyAll());
  // Show changes on the node's card in the list too.
  const row = useKeptRow(item);
  const show = (saved: BuildingNode) => {
    setNode(saved);
    showSaved(row, saved);
  };
  const close = () => storage.goBack(navigation, route.key);
  const actions: RecordAction[] = [];
  if (mayAct && isOpen(node)) {
    if (!node.description && !node.objectId) {
      actions.push({
        text: t('现场图片'),
        onPress: () => storage.pushNext(null, 'BuildNodePicturePage', { item: node, onSaved: show }),
      });
    }
    actions.push({ text: t('任务完成'), tone: 'main', onPress: () => chooseFinish(node, show, close) });
  }
  const state = buildingStates[node.state ?? ''];
  return (
    <DetailFrame title={node.name ?? ''} onBack={close} actions={actions}>
      <RecordHead
        entries={[
          {
            state: state && t(state),
            stateMeaning: state,
            text: node.description || node.name,
            files: node.objectId ? [{ objectId: node.objectId }] : [],
            place: placeOf(node),
          },
        ]}
      />
      <NodeDays node={node} />
    </DetailFrame>
  );
}
