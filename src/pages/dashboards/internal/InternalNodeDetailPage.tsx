/*
 * Shows one node read-only, entirely from the record passed in the route, without a request of its
 * own. The head and the dates come first, and the feedback about a delay follows only if a reason
 * was given. The pages for photos and for reasons also render this component when there is nothing
 * to edit.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoHeading, InfoRows, RecordHead } from '#/records';
import type { InternalNode } from '#/services/dashboards/internalPlans';
import { NodeDays } from '../nodes/NodeDays';
import { dayOf } from '../nodes/NodeFace';
import { internalStates, placeOf, reasonText } from './node';

interface Props {
  navigation: Navigator;
  /** The node from the list. */
  route: { params: InternalNode };
}

/** A department's node, with its dates, its photo and the reason of a delay. */
export default function InternalNodeDetailPage({ navigation, route: { params: node } }: Props) {
  // Without feedback the reason is undefined, which hides the whole section below.
  const { reason, reasonDescription, predictFinishDate } = node.uncompletedFeedback ?? {};
  // A state without a word, such as IN_PROGRESS, gives undefined, so the head gets no state.
  const state = internalStates[node.state ?? ''];
  return (
    <DetailFrame title={node.name} onBack={() => storage.goBack(navigation)}>
      <RecordHead
        entries={[
          {
            state: state && t(state),
            stateMeaning: state,
            text: node.attachmentDescription || node.name,
            files: node.files?.slice(0, 1),
            place: placeOf(node),
          },
        ]}
      />
      <NodeDays node={node} />
      {!!reason && (
        <>
          <InfoHeading text={t('未完成反馈')} />
          <InfoRows
            rows={[
              { leftTitle: t('未完成原因'), content: reasonText(reason) },
              { leftTitle: t('原因说明'), content: reasonDescription },
              { leftTitle: t('预计完成时间'), content: dayOf(predictFinishDate) },
            ]}
          />
        </>
      )}
    </DetailFrame>
  );
}
