import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { emit } from '#/platform/events';
import { DoneView } from '#/records';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';
import { relateRecords } from '#/services/samples';
import { Page } from '#/widgets/Page';
import { useFollowUp } from './useFollowUp';

interface Props {
  navigation: Navigator;
  /** The quality bill as it was sent, and the id that it has got. */
  route: { key: string; params?: { formId?: Id; [member: string]: unknown } };
}

interface CreatedTask {
  response: { id: Id };
  subject: string;
}

/** Says that a problem stands on its viewpoint of the integrated model, and lets a task follow from it. */
export default function IntegrateModelBindResultPage({ navigation, route: { key, params } }: Props) {
  const close = () => storage.goBack(navigation, key);
  const { follow, retry } = useFollowUp<CreatedTask>(
    ({ response, subject }) =>
      relateRecords(storage.loadProject(), {
        ...params,
        type: 'bimmounttask',
        name: '集成模型挂接报事任务',
        id: params?.formId,
        relationId: response.id,
        taskName: subject,
        taskExtData: '{}',
      }),
    () => {
      emit('quality_refreshElements');
      close();
    },
  );
  const begin = {
    text: t('发起报事任务'),
    onPress: () =>
      void TaskCreateLauncher.show({
        navigation,
        taskType: 'integrateModelTask',
        taskParams: { moduleCode: '', callback: (task: CreatedTask) => void (params && follow(task)) },
      }),
  };
  return (
    <Page navigation={navigation} title={t('操作成功')} isWhite>
      <DoneView text={t('提交成功')} links={[retry ?? begin]} onDone={close} />
    </Page>
  );
}
