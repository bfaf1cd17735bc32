import { useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { plainText } from '#/forms/plainFields';
import { emit } from '#/platform/events';
import { type StepPageProps, StepView } from '#/records';
import { type ApprovalTask, getTaskApprovalDetail } from '#/services/tasks';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { taskState } from '../states';
import { isTask, needsOpinion, sendDecision, taskButtons, type Verdict } from './actions';
import { onlyReads, ownStep } from './ownStep';
import { TaskInfo } from './TaskInfo';
import { TaskTrack } from './TaskTrack';

interface Loaded extends ApprovalTask {
  /** The task has waited for the user since the page was opened, or before if its form is restored. */
  hasWaited: boolean;
}

const PassedTask = ({ detail }: { detail: ApprovalTask }) => (
  <>
    <TaskInfo task={detail} />
    <TaskTrack steps={detail.steps ?? []} />
  </>
);

/** A task or an approval: its subject, its history, and the user's decision. */
export default function TaskApprovalDetailPage({ navigation, route }: StepPageProps<{ item: ApprovalTask }>) {
  const { item, isRecover = false } = route.params;
  const projectId = item.deptId ?? storage.loadProject();
  // The user could only begin a form that is now restored because the task waited for them.
  const hasWaited = useRef(isRecover);
  /** The page may have been opened with only the id. */
  const [known, setKnown] = useState(item);
  const load = async (): Promise<Loaded> => {
    const task = await getTaskApprovalDetail({ projectId, id: item.id });
    setKnown(task);
    hasWaited.current ||= !!ownStep(task);
    return { ...task, hasWaited: hasWaited.current };
  };
  return (
    <Page navigation={navigation} title={isTask(known) ? t('任务详情') : t('审批详情')}>
      <StepView<Loaded>
        navigation={navigation}
        route={route}
        load={load}
        obsoleteState={(task) => (task.hasWaited && !ownStep(task) ? taskState(task).text : undefined)}
        roundOf={(task) => ownStep(task)?.detail.id}
        ObsoleteDetails={PassedTask}
        fields={(_form, task) => {
          const own = ownStep(task);
          const asked = isTask(task) ? t('请输入当前任务的简短附言...') : t('请输入当前审批流程的简短附言...');
          return [
            { dataKey: '', render: () => <TaskInfo task={task} /> },
            ...(own && !onlyReads(own) ? [plainText('opinion', { title: asked })] : []),
            { dataKey: ' ', render: () => <TaskTrack steps={task.steps ?? []} /> },
          ];
        }}
        check={({ verdict, opinion }) => ({
          opinion: needsOpinion(verdict) && !opinion ? t('附言不能为空！') : undefined,
        })}
        buttons={({ detail: task }) => taskButtons(task, ownStep(task))}
        send={async ({ verdict, opinion = '' }, task, submitKey) => {
          const own = ownStep(task);
          if (!own) return false;
          Toast.loading(verdict === 'stop' ? t('终止中...') : t('提交中...'), 0);
          try {
            await sendDecision({ projectId, own, verdict: verdict as Verdict, opinion: String(opinion), submitKey });
          } finally {
            // Also after a refusal, because the user was often too late.
            emit('TASK_APPROVAL_LIST');
            emit('TASK_APPROVAL_LIST_MAIN');
          }
          Toast.hide();
          return true;
        }}
      />
    </Page>
  );
}
