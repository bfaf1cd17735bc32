/*
 * Draws a plan node as a card with its state, latest picture, dates and actions. The cell first
 * settles the type of the node, then gives the same copy to the header, the actions, the dates and
 * the navigation. The supervision list reuses the header, the dates and openNode in its own cards.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, lineHeight } from '#/core/tokens';
import { CardHeader, RecordCard, StateTag } from '#/records';
import type { PlanNode } from '#/services/plans';
import { AppText } from '#/widgets/AppText';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { cardActions } from '../node/actions';
import { expectedFinish, feedbackOf } from '../node/feedback';
import { getColorByState, getShowTime, latestPicture, lookOf } from '../node/states';

interface Line {
  label: string;
  /**
   * A line without text is not drawn at all.
   */
  text?: string;
  /**
   * Without a tint the text keeps the colour of its label.
   */
  tint?: string;
}

/** A missing date may wait for an approval. */
const reported = (label: string, date?: number, flowState?: string, tint?: string): Line =>
  date || !flowState
    ? { label, text: getShowTime(date), tint: date ? tint : undefined }
    : flowState === '审批中'
      ? { label, text: t('审核中') }
      : { label, text: t(flowState), tint: color.errorText };

/**
 * Builds the lines in display order. Labels also serve as React keys, so they must differ within
 * one node. A reported date wins over its approval: with no date, the flow state 审批中 shows as 审核中,
 * any other flow state shows as itself in the error colour, and no flow state leaves the text to
 * getShowTime.
 */
const linesOf = (node: PlanNode): Line[] => {
  const expected = expectedFinish(feedbackOf(node.uncompletedFeedback));
  // Reaches only the actual finish, and only when that date exists.
  const tint = getColorByState(node.executeStateForProject);
  return [
    { label: '计划开始: ', text: getShowTime(node.plannedStartDate) },
    { label: '计划完成: ', text: getShowTime(node.plannedEndDate) },
    reported('实际开始: ', node.actualStartDate, node.formStartOperateFlowState),
    reported('实际完成: ', node.actualEndDate, node.formEndOperateFlowState, tint),
    ...(node.formDelayOperateFlowState === '审批中'
      ? [{ label: '延期申请: ', text: t('审批中'), tint: color.errorText }]
      : []),
    ...(expected ? [{ label: '预计完成: ', text: getShowTime(expected), tint: color.errorText }] : []),
  ];
};

/** The latest picture of a node, with its dates. */
export function NodeDates({ node }: { node: PlanNode }) {
  // Without a picture the lines take the full width.
  const picture = latestPicture(node);
  return (
    <View style={styles.body}>
      {picture && <ThumbnailImage objectId={picture.objectId} resizeMode="cover" style={styles.picture} />}
      <View style={styles.lines}>
        {!!node.nodeLevel && <AppText style={[styles.line, styles.level]}>{node.nodeLevel}</AppText>}
        {linesOf(node).map(
          ({ label, text, tint }) =>
            !!text && (
              <AppText key={label} style={styles.line}>
                {t(label)}
                <AppText style={[styles.line, !!tint && { color: tint }]}>{text}</AppText>
              </AppText>
            ),
        )}
      </View>
    </View>
  );
}

export const NodeHeader = ({ node }: { node: PlanNode }) => {
  // The icon belongs to the header; the remaining fields become the props of the tag, which is
  // left out when the state has no text.
  const { icon, ...state } = lookOf(node.executeStateForProject);
  return <CardHeader title={node.name ?? ''} isName icon={icon} state={!!state.text && <StateTag {...state} />} />;
};

/** Opens the page of a node. `type` is the list's type, for nodes without their own. */
export const openNode = ({ id, planId = '', type }: PlanNode, refreshData?: () => void) =>
  storage.pushNext(null, 'ProcessNodeDetailPage', {
    params: { planId, taskId: id, projectId: storage.loadProject(), type },
    refreshData,
  });

interface Props {
  item: PlanNode;
  /**
   * Not called here, but handed to the opened page and to nobody else.
   */
  refreshData?: () => void;
  type?: string;
}

/** A node of a plan in a list. */
export function ProcessNodeListCell({ item, refreshData, type }: Props) {
  // The node's own type wins over that of the list. A node without one in a month list becomes
  // PLAN_MONTH; in the list of a whole plan it stays undefined. The copy is needed because the
  // finish action looks up its approval module by `node.type`, and openNode passes the type on.
  const node = { ...item, type: item.type ?? type };
  return (
    <RecordCard
      header={<NodeHeader node={node} />}
      label={node.name}
      actions={cardActions(node)}
      onPress={() => openNode(node, refreshData)}
    >
      <NodeDates node={node} />
    </RecordCard>
  );
}

/**
 * The level takes the whole width, which pushes the dates to the next row; the dates then wrap
 * side by side as space allows.
 */
const styles = StyleSheet.create({
  body: { flexDirection: 'row', gap: 12 },
  picture: { width: 92, height: 68, borderRadius: 4 },
  lines: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: 16 },
  level: { width: '100%', color: AppTheme.primaryColor },
  line: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) + 4 },
});
