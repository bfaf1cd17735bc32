/*
 * Shows the form for starting a task from a template and sends the result. The fields are built
 * from the loaded template: its subject and description for reading, an opinion, a switch for the
 * related document or form if that has a name, and an editable field per step. On sending, the
 * step values are read back under the keys the step fields wrote them to, a related document is
 * copied, and taskBody builds the request for createTask. Once the task exists, a notice goes out
 * if the params carry a relation, and the main approval list is told through an event.
 */
import { useRef } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { plainText } from '#/forms/plainFields';
import { emit } from '#/platform/events';
import { DocEntry } from '#/preview';
import { InfoHeading, InfoRows, StepPage, type StepPageProps } from '#/records';
import type { TaskCreateParams } from '#/records/tasks/taskParams';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { noticeSender } from '#/services/bills/notices';
import {
  createTask,
  getFileUploadInfo,
  getTaskTemplateDetail,
  type StoredDocument,
  type TaskStep,
  type UploadInfo,
} from '#/services/tasks';
import { presentPlace } from '#/services/tenant/place';
import { isUnanswered, RequestError } from '#/transport/RequestError';
import { Toast } from '#/widgets/overlay/Toast';
import { RelatedContentView } from './RelatedContentView';
import { TaskStepEditView } from './TaskStepEditView';
import { taskBody } from './taskBody';

/**
 * Used both by the step fields and by send, so the two must go on sharing it. The key follows the
 * position in stepInfoList, not orderno: the first step is stored as 'step0'.
 */
const stepKey = (index: number) => `step${index}`;

const stepField = (step: TaskStep, index: number): Field => ({
  dataKey: stepKey(index),
  value: step,
  render: ({ value }, change) => (
    <>
      {index === 0 && <InfoHeading text={t('步骤详情')} />}
      <TaskStepEditView stepInfo={value as TaskStep} onStepChange={(next) => change(next)} />
    </>
  ),
  convert: (value) => ({ [stepKey(index)]: value }),
  // A task without a person to act on it would wait forever.
  valid: (converted) => {
    // Object() turns a missing value into an empty object, so it is treated as a step without
    // people. One of the two is enough: a step that has just role ids passes. Removing the last
    // chosen person leaves '' in processorIds, which counts as missing.
    const { processorIds, processorRoleIds } = Object(converted?.[stepKey(index)]) as TaskStep;
    return processorIds || processorRoleIds ? undefined : t('请选择执行人');
  },
});

/** If copying fails again and again, the user can remove the file and send the task without it. */
const copyOf = async (file: StoredDocument): Promise<UploadInfo> => {
  try {
    return await getFileUploadInfo(file);
  } catch (error) {
    // Errors that isUnanswered recognises pass through unchanged, so that callers can still tell
    // them apart. Other failures are replaced by a message that names the file.
    if (isUnanswered(error)) throw error;
    throw new RequestError(t('{{name}}无法附上，请重试，或移除后再发送', { name: file.name }));
  }
};

/** The form for a new task, with the steps that the template proposes. */
export default function TaskCreatePage({ navigation, route }: StepPageProps<TaskCreateParams>) {
  const { templateItem, taskType, taskParams, title } = route.params;
  const { item, formInfo, file, relation } = taskParams;
  const isDocument = taskType === 'doc';
  // Decides the name shown and whether there is a switch at all. Without a name the field is left
  // out, and send then falls back to isKept = true.
  const related = isDocument ? file : formInfo;
  /** Kept if sending fails, so that a retry does not copy the document again. */
  const upload = useRef<UploadInfo>(undefined);

  const openRelated = () => {
    if (isDocument) DocEntry.docFilePreview(navigation, taskParams.docParams, taskParams.type);
    else void MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', link: formInfo?.extData });
  };
  const relatedField = (name: string): Field => ({
    dataKey: 'isKept',
    value: true,
    render: ({ value }, change) => (
      <>
        <InfoHeading text={t('关联内容')} />
        <RelatedContentView name={name} isKept={!!value} onOpen={openRelated} onChange={(kept) => change(kept)} />
      </>
    ),
    convert: (isKept) => ({ isKept }),
  });

  return (
    <StepPage
      navigation={navigation}
      route={route}
      title={title ?? t('发起任务')}
      question="creating"
      load={() =>
        getTaskTemplateDetail({
          projectId: storage.loadProject(),
          taskTypeId: templateItem.groupId,
          taskTemplateId: templateItem.id,
        })
      }
      fields={(_form, template) => [
        {
          dataKey: '',
          render: () => (
            <>
              <InfoHeading text={t('基本信息')} />
              <InfoRows
                rows={[
                  { leftTitle: t('任务主题:'), content: template.subject },
                  { leftTitle: t('任务描述:'), content: template.remark },
                ]}
              />
            </>
          ),
        },
        plainText('opinion', { title: t('请输入简短附言...') }),
        ...(related?.name ? [relatedField(related.name)] : []),
        ...(template.stepInfoList ?? []).map(stepField),
      ]}
      send={async (values, template, submitKey) => {
        // The defaults cover fields that are absent from values, such as isKept when the related
        // content has no name.
        const { opinion = '', isKept = true } = values as { opinion?: string; isKept?: boolean };
        Toast.loading(t('提交中...'), 0);
        // The place is taken before the wait for the copy, and its projectId goes into the
        // request. The check comes after that wait and before createTask, so no task is created if
        // it throws.
        const place = presentPlace();
        const sendNotice = noticeSender();
        // If the user removes the document after a failed attempt, the copy stays in the ref, but
        // isKept keeps it out of the body below.
        if (isDocument && file && isKept) upload.current ??= await copyOf(file);
        place.check();
        const { id } = await createTask({
          projectId: place.projectId,
          submitKey,
          props: taskBody({
            template,
            steps: (template.stepInfoList ?? []).map((_step, index) => values[stepKey(index)] as TaskStep),
            opinion,
            itemId: item?.id,
            form: !isDocument && isKept ? formInfo : undefined,
            upload: isKept ? upload.current : undefined,
          }),
        });
        // The task already exists at this point, so the notice is not awaited and success is
        // reported without its outcome. The record is copied to add the task name, which leaves
        // the route params unchanged.
        if (relation) {
          const record = { ...relation.record, taskName: template.subject };
          void sendNotice({ relation: { ...relation, record } }, id);
        }
        Toast.success(t('发起成功'), 2);
        emit('TASK_APPROVAL_LIST_MAIN');
        return true;
      }}
      check={(_values, { stepInfoList }) => (stepInfoList?.length ? undefined : t('该模板没有步骤，无法发起任务'))}
      buttons={() => [{ text: t('发送'), tone: 'main' }]}
    />
  );
}
