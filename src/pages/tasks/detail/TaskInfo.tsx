/*
 * Draws the upper part of the detail page from one ApprovalTask: an optional plan header, the
 * state tag, the basic facts, the current step and links to related content. It holds no state.
 * What it shows beyond the plain fields comes from taskState, currentStep and planNodeOf, and
 * pressing a link hands that attachment to openRelated.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate, type Time } from '#/core/date';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { InfoHeading, InfoRows, StateTag } from '#/records';
import type { ApprovalTask } from '#/services/tasks';
import { AppText } from '#/widgets/AppText';
import { TouchTarget } from '#/widgets/TouchTarget';
import { planNodeOf } from '../planNodeOf';
import { taskState } from '../states';
import { isTask } from './actions';
import { openRelated } from './openRelated';
import { currentStep } from './ownStep';

/**
 * Also called with undefined when there is no current step, so the formatter has to accept a
 * missing time.
 */
const shown = (time: Time) => formatDate(time, 'yyyy-MM-dd hh:mm:ss');

/** The details of a task, with its state and its subject. */
export function TaskInfo({ task }: { task: ApprovalTask }) {
  // The empty list lets both length checks below work for a task without attachments. The links
  // then drop out, and the detail heading depends on the step alone.
  const { taskAttachmentInfoList: related = [] } = task;
  // This is processingStepInfo if the task has it. Otherwise it is the step in state PROCESSING,
  // provided the user has an open part in it or is asked in one of its negotiations.
  const step = currentStep(task);
  // Undefined if extData is empty, cannot be parsed or holds no node id, so such tasks appear
  // without the plan header.
  const node = planNodeOf(task);
  // The header is found by its key instead of an import, and is drawn if the task has a node and
  // the lookup returns a view. Among its props, taskId is the id of the plan node, while
  // approvalId is the id of this task.
  const NodeHead = node && findViewByKey('PlanApprovalHead');
  return (
    <View style={styles.info}>
      {NodeHead && <NodeHead {...node} projectId={task.deptId ?? storage.loadProject()} approvalId={task.id} />}
      <View style={styles.head}>
        <InfoHeading text={t('基本信息')} />
        <StateTag {...taskState(task)} />
      </View>
      <InfoRows
        rows={[
          { leftTitle: isTask(task) ? t('任务名称:') : t('流程名称:'), content: task.subject },
          { leftTitle: t('任务描述:'), content: task.remark },
          { leftTitle: t('附言:'), content: task.opinion },
          { leftTitle: t('发起人:'), content: task.startorName },
          { leftTitle: t('发布时间:'), content: shown(task.startTime) },
          { leftTitle: t('项目名称:'), content: task.deptName },
        ]}
      />
      {(!!step || related.length > 0) && <InfoHeading text={t('详细信息')} />}
      <InfoRows
        rows={[
          { leftTitle: t('当前步骤:'), content: step?.subject },
          { leftTitle: t('时间期限:'), content: shown(step?.deadLine) },
        ]}
      />
      {related.length > 0 && (
        <View style={styles.related}>
          <AppText style={styles.label}>{`${t('相关内容')}:`}</AppText>
          <View style={styles.links}>
            {related.map((one, index) => (
              <TouchTarget
                key={one.id ?? index}
                role="link"
                reach={0}
                style={styles.link}
                onPress={() => openRelated(one)}
              >
                <AppText numberOfLines={3} style={[styles.linkText, { color: AppTheme.primaryColor }]}>
                  {one.name}
                </AppText>
              </TouchTarget>
            ))}
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  info: { paddingBottom: 8, backgroundColor: color.row },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingRight: space.row },
  related: { flexDirection: 'row', paddingHorizontal: space.row, paddingLeft: 32 },
  label: { paddingVertical: 10, color: color.textSecond, fontSize: font.value },
  links: { flex: 1, paddingLeft: 6 },
  link: { minHeight: size.target, justifyContent: 'center' },
  linkText: { fontSize: font.value },
});
