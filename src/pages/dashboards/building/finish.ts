import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { perform } from '#/records';
import { type BuildingNode, getBuildNode, updateBuildNode } from '#/services/dashboards/buildingPlans';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { tellBuildingNodes } from '../toDo';

/** Lets the user say on which day a node was finished. The server says how it stands then. */
export const chooseFinish = (node: BuildingNode, show: (now: BuildingNode) => void, onDone?: () => void): void => {
  const save = async (day: Date) => {
    const work = async () => {
      // What somebody has written or photographed meanwhile stays.
      const now = await getBuildNode(node);
      show(now);
      show(await updateBuildNode({ ...now, actualEndDate: formatDate(day, 'yyyy-MM-dd') }));
      onDone?.();
    };
    await perform(work, { busy: t('提交中'), failed: t('提交失败') });
    // Whoever is refused was often too late.
    tellBuildingNodes();
  };
  // Several buildings have a node of the same name.
  const title = [node.buildingName, node.name, t('实际完成日期')].filter(Boolean).join(' ');
  openDatePicker({ title, max: new Date(), onPick: (day) => void save(day) });
};
