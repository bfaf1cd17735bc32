/*
 * Renders a node's history grouped by subject. The component walks the fixed section list, picks
 * the traces of each section by operateType and draws only the newest one; pressing it pushes a
 * page with all traces of that section, drawn by the same closure. Reviews join a section through
 * dateType, and below them come the buttons to correct or review the newest report. A section
 * without a trace is left out, together with any reviews of its date.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { space } from '#/core/tokens';
import { CardAction, InfoHeading, type RecordAction } from '#/records';
import type { PlanNode, PlanNodeReview, PlanNodeTrace } from '#/services/plans';
import { isShowReviewButton } from '../node/rules';
import { correctionActions } from './correctionActions';
import { ReviewEntry, Supervision, TraceEntry } from './entries';
import type { NodeHistory } from './history';
import type { TraceHistoryParams } from './PlanNodeTraceHistoryPage';
import { type FlowSection, flowSections } from './sections';
import { useReasonNames } from './useReasonNames';

/**
 * The items and their render function travel together in the navigation params, so the opened page
 * draws with the node and reason names of the render that opened it.
 */
const openAll = <Item extends PlanNodeTrace | PlanNodeReview>(
  title: string,
  header: string,
  rest: Pick<TraceHistoryParams<Item>, 'items' | 'renderItem'>,
) =>
  storage.pushNext(null, 'PlanNodeTraceHistoryPage', { ...rest, title, renderHeader: <InfoHeading text={header} /> });

/** Users with the right to review can check a date once it is reported. */
function reviewOf({ dateType }: FlowSection, node: PlanNode): RecordAction[] {
  if (!dateType) return [];
  // The other date is blanked before the rule sees the node: for dateType 1 the end date is
  // cleared, so the rule and the review page both get the start date alone.
  const reviewed = dateType === 1 ? { ...node, actualEndDate: undefined } : { ...node, actualStartDate: undefined };
  if (!isShowReviewButton(reviewed)) return [];
  return [
    { text: t('复核'), tone: 'second', onPress: () => storage.pushNext(null, 'NodeReviewPage', { item: reviewed }) },
  ];
}

interface Props {
  node: PlanNode;
  history: NodeHistory;
}

/** The newest report of each type, which opens the earlier ones, followed by the supervisions of the node. */
export function FlowSections({ node, history }: Props) {
  const reasonNames = useReasonNames();
  const { action } = TenantCustomConfig.planCustomConfig();
  const sections = flowSections.map((section) => {
    const { title, types, dateType, isShown } = section;
    const traces = history.traces.filter(({ operateType = '' }) => types.includes(operateType));
    // Relies on the traces being oldest first.
    const last = traces.at(-1);
    // Only an explicit false hides a section. Sections without isShown give undefined and stay, as
    // does a tenant setting that is left out.
    if (!last || isShown?.(action) === false) return null;
    // Without the check on dateType, a section that has none would collect reviews that have none
    // either, as undefined equals undefined.
    const reviews = history.reviews.filter((review) => dateType && review.dateType === dateType);
    const review = reviews.at(-1);
    const draw = (trace: PlanNodeTrace, onPress?: () => void) => (
      <TraceEntry key={trace.id} {...{ section, trace, node, reasonNames, onPress }} isLast={trace === last} />
    );
    const actions = [...correctionActions(section, last, node), ...reviewOf(section, node)];
    return (
      <View key={title}>
        <InfoHeading text={t(title)} />
        {draw(last, () =>
          openAll(t('{{title}}详情', { title: t(title) }), t(title), {
            items: traces,
            // Leaves out onPress, so entries on the opened page do not open it again.
            renderItem: (trace: PlanNodeTrace) => draw(trace),
          }),
        )}
        {review && (
          <ReviewEntry
            review={review}
            onPress={() =>
              openAll(t('节点复核详情'), t('节点复核'), {
                items: reviews,
                renderItem: (one: PlanNodeReview) => <ReviewEntry key={one.id} review={one} />,
              })
            }
          />
        )}
        {!!actions.length && (
          <View style={styles.actions}>
            {actions.map((one) => (
              <CardAction key={one.text} action={one} record={t(title)} />
            ))}
          </View>
        )}
      </View>
    );
  });
  return (
    <>
      {sections}
      {history.supervisions.map((supervision) => (
        <Supervision key={supervision.id} supervision={supervision} />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  actions: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 12,
    paddingHorizontal: space.row,
    paddingVertical: 10,
  },
});
