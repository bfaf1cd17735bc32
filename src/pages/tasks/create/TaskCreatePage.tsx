import { useRef } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { plainText } from '#/forms/plainFields';
import { emit } from '#/platform/events';
import { DocEntry } from '#/preview';
import { InfoHeading, InfoRows, StepPage, type StepPageProps } from '#/records';
import type { TaskCreateParams } from '#/records/tasks/records';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { sendNotice } from '#/services/notices';
import { createTask, getFileUploadInfo, getTaskTemplateDetail, type TaskStep, type UploadInfo } from '#/services/tasks';
import { presentPlace } from '#/services/tenant/place';
import { Toast } from '#/widgets/overlay/Toast';
import { RelatedContentView } from './RelatedContentView';
import { TaskStepEditView } from './TaskStepEditView';
import { taskBody } from './taskBody';

interface Entered {
  opinion?: string;
  isKept?: boolean;
  steps: TaskStep[];
}

const stepsField = (steps: TaskStep[]): Field => ({
  dataKey: 'steps',
  value: steps,
  render: ({ value }, change) => {
    const present = value as TaskStep[];
    return (
      <>
        <InfoHeading text={t('步骤详情')} />
        {present.map((step, index) => (
          <TaskStepEditView
            key={step.id ?? index}
            stepInfo={step}
            onStepChange={(next) => change(present.map((one, at) => (at === index ? next : one)))}
          />
        ))}
      </>
    );
  },
  convert: (value) => ({ steps: value }),
  // A task without anybody to act on it would wait for ever.
  valid: (converted) => {
    const all = (converted?.steps ?? []) as TaskStep[];
    return all.length && all.every(({ processorIds }) => processorIds) ? undefined : t('执行人');
  },
});

/** Sends a task whose steps the template proposes. */
export default function TaskCreatePage({ navigation, route }: StepPageProps<TaskCreateParams>) {
  const { templateItem, taskType, taskParams, title } = route.params;
  const { item, formInfo, file, relation } = taskParams;
  const isDocument = taskType === 'doc';
  const related = isDocument ? file : formInfo;
  /** The copy of the document outlives a send that failed. */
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
        stepsField(template.stepInfoList ?? []),
      ]}
      send={async (values, template, submitKey) => {
        const { opinion = '', steps, isKept = true } = values as unknown as Entered;
        Toast.loading(t('提交中...'), 0);
        const place = presentPlace();
        if (isDocument && file && isKept) upload.current ??= await getFileUploadInfo(file);
        place.check();
        const { id } = await createTask({
          projectId: place.projectId,
          submitKey,
          props: taskBody({
            template,
            steps,
            opinion,
            itemId: item?.id,
            form: !isDocument && isKept ? formInfo : undefined,
            upload: isKept ? upload.current : undefined,
          }),
        });
        if (relation) {
          const record = { ...relation.record, taskName: template.subject };
          void sendNotice({ relation: { ...relation, record } }, id);
        }
        Toast.success(t('发起成功'), 2);
        emit('TASK_APPROVAL_LIST_MAIN');
        return true;
      }}
      buttons={() => [{ text: t('发送'), tone: 'main' }]}
    />
  );
}
