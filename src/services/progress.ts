import type { Id } from '#/core/ids';
import { requestJSON } from './request';

/** A stage of construction, or a group of them. */
export interface Stage {
  id: Id;
  name: string;
  parentId?: Id | null;
}

export const statisticGraphicProgressInspectionTypes = () =>
  requestJSON<Stage[]>('/statistic/graphicProgress/inspectionTypes', { method: 'GET' });
