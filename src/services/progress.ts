import type { Id } from '#/core/ids';
import { read } from './ask';

/** A stage of construction, or a group of them. */
export interface Stage {
  id: Id;
  name: string;
  parentId?: Id | null;
}

export const statisticGraphicProgressInspectionTypes = () =>
  read<Stage[]>('/statistic/graphicProgress/inspectionTypes');
