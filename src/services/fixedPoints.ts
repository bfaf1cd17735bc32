import * as api from './api/fixedPoints';

export * from './api/fixedPoints';

/** All tasks that match, in the form of a page, each with the time by which it is due. */
export const getFixPointInspectionList = async (filter: api.TaskQuery): Promise<{ data: Required<api.TaskPage> }> => {
  const tasks = (await api.getFixPointInspectionList(filter))?.data;
  const content = (tasks ?? []).map((task) => ({ ...task, updateTime: task.taskEndDate }));
  return { data: { content, totalPages: content.length ? 1 : 0 } };
};
