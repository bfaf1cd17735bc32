import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { getTaskSettings, getTaskTypeList, type TaskTemplate } from '#/services/tasks';
import { Toast } from '#/widgets/overlay/Toast';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { loadNow } from '..';
import { TaskTemplateChooserView } from './TaskTemplateChooserView';
import type { TaskParams } from './taskParams';

interface Launch {
  navigation?: MaybeNavigator;
  /** "doc" for a file of the document store. Otherwise the task is about a record. */
  taskType?: string;
  taskParams: TaskParams;
}

/** Creates a task about a file or a record: the user chooses a template, then the page of the task opens. */
export const TaskCreateLauncher = {
  async show({ navigation, taskType, taskParams }: Launch): Promise<void> {
    const open = (templateItem: TaskTemplate) =>
      storage.pushNext(navigation, 'TaskCreatePage', { templateItem, taskType: taskType || 'doc', taskParams });

    const { moduleCode } = taskParams;
    if (!moduleCode) {
      const { close } = QRNActionSheet;
      const choose = (template: TaskTemplate) => {
        close();
        open(template);
      };
      QRNActionSheet.show(<TaskTemplateChooserView onSelectTemplate={choose} onCancel={close} />, t('请选择任务模板'));
      return;
    }
    const projectId = storage.loadProject();
    const templates = await loadNow(async () => {
      const ids = (await getTaskTypeList({ projectId })).map(({ id }) => id);
      return getTaskSettings({ projectId, ids, startPos: moduleCode });
    });
    if (!templates) return;
    const usable = templates.filter(({ state }) => state === 'ENABLE');
    if (!usable.length) {
      Toast.info(t('暂无数据'), 2);
      return;
    }
    SelectActionSheet.show(t('请选择'), usable, -1, open, { getItemText: ({ subject }) => subject });
  },
};
