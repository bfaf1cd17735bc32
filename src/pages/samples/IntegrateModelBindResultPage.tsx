import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DoneView } from '#/records';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';
import { useFollowUpRecord } from '#/records/useFollowUpRecord';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  /** The quality bill as it was sent, and its new id. */
  route: { key: string; params?: { formId?: Id; [member: string]: unknown } };
}

/** Confirms that a problem was linked to its viewpoint in the integrated model, and offers to create a task from it. */
export default function IntegrateModelBindResultPage({ navigation, route: { key, params } }: Props) {
  const close = () => storage.goBack(navigation, key);
  useFollowUpRecord(({ relation }) => sameId((relation?.record as { id?: Id } | undefined)?.id, params?.formId), close);
  const task = { ...params, type: 'bimmounttask', name: '集成模型挂接报事任务', id: params?.formId, taskExtData: '{}' };
  const begin = {
    text: t('发起报事任务'),
    onPress: () =>
      void TaskCreateLauncher.show({
        navigation,
        taskType: 'integrateModelTask',
        taskParams: {
          moduleCode: '',
          relation: params && { projectId: storage.loadProject(), record: task, as: 'relationId' },
        },
      }),
  };
  return (
    <Page navigation={navigation} title={t('操作成功')} isWhite>
      <DoneView text={t('提交成功')} links={[begin]} onDone={close} />
    </Page>
  );
}
