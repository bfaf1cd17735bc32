import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { perform } from '#/records';
import { type BuildingNode, getBuildNode, updateBuildNode } from '#/services/dashboards/buildingPlans';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { publishBuildingNodes } from '../toDo';

/** Lets the user choose the day on which a node was finished. `show` is called with the node from the server. */
export const chooseFinish = (node: BuildingNode, show: (now: BuildingNode) => void, onDone?: () => void): void => {
  const save = async (day: Date) => {
    let now: BuildingNode | undefined;
    const work = async () => {
      // Load the node again, so that changes that others have made meanwhile are kept.
      now = await getBuildNode(node);
      now = await updateBuildNode({ ...now, actualEndDate: formatDate(day, 'yyyy-MM-dd') });
    };
    const isDone = await perform(work, { busy: t('提交中'), failed: t('提交失败') });
    // Reload the lists even after an error, since another user may have finished the node already.
    publishBuildingNodes();
    if (now) show(now);
    if (isDone) onDone?.();
  };
  // Several buildings have nodes of the same name, so the title contains the building.
  const title = [node.buildingName, node.name, t('实际完成日期')].filter(Boolean).join(' ');
  openDatePicker({ title, max: new Date(), onPick: (day) => void save(day) });
};
