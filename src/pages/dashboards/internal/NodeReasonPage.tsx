/*
 * Collects a reason, an explanation and an expected finish date for a late node and sends them as
 * its feedback. If the node already has a reason, the read-only detail page appears instead of the
 * form. After a successful request, the event for internal nodes is published so that the lists
 * show the change.
 */
import { t } from '#/core/i18n';
import { OpenChoices } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { dayLine, plainText } from '#/forms/plainFields';
import { StepPage, type StepPageProps } from '#/records';
import { type InternalNode, type NodeFeedback, nodeFeedback } from '#/services/dashboards/internalPlans';
import { publishInternalNodes } from '../toDo';
import InternalNodeDetailPage from './InternalNodeDetailPage';
import { headOf, reasons } from './node';

/**
 * The first reason is preselected, so the field has a value even if the user doesn't touch it.
 */
const reasonField = (): Field => ({
  dataKey: 'reason',
  value: reasons[0].code,
  props: { title: t('未完成原因') },
  render: (field, change) => (
    <OpenChoices
      title={t('未完成原因')}
      dataList={reasons.map(({ code, name }) => ({ code, name: t(name) }))}
      isChosen={({ code }) => code === field.value}
      onPress={({ code }) => change(code, true)}
    />
  ),
  // The key must be the one that NodeFeedback uses, because the collected values are sent under a
  // mere type cast.
  convert: (reason) => ({ reason }),
});

/** Reports why a node is late and when it will be finished. This can be done only once. */
export default function NodeReasonPage(props: StepPageProps<{ item: InternalNode }>) {
  const { item: node } = props.route.params;
  // The reason alone decides whether feedback exists. A description or date without it only
  // prefills the form.
  const { reason, reasonDescription, predictFinishDate } = node.uncompletedFeedback ?? {};
  if (reason) return <InternalNodeDetailPage navigation={props.navigation} route={{ params: node }} />;
  return (
    <StepPage
      {...props}
      title={t('未完成任务反馈')}
      load={async () => node}
      head={headOf}
      fields={() => [
        reasonField(),
        plainText('reasonDescription', {
          title: t('原因说明'),
          placeholder: t('请阐述具体原因(必填项)...'),
          value: reasonDescription,
          required: true,
          missing: t('请填写未完成原因'),
        }),
        dayLine('predictFinishDate', {
          title: t('预计完成时间'),
          value: predictFinishDate ?? Date.now(),
          sentAs: 'yyyy-MM-dd',
        }),
      ]}
      buttons={() => [{ text: t('完成'), tone: 'main' }]}
      send={async (values, { projectId, id }, submitKey) => {
        // If this fails, the error leaves the function before the lists are told to reload and
        // before success is reported.
        await nodeFeedback(projectId, id, values as NodeFeedback, submitKey);
        publishInternalNodes();
        return true;
      }}
    />
  );
}
