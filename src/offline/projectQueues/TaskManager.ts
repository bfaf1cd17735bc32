import { projectQueues } from './ProjectQueues';

/** The queues of the present user and project, read from the device when they are first asked for. */
export const TaskManager = {
  /** Replies that the project needs offline. */
  basicDataTaskQueue: () => projectQueues().basicDataTask.load(),

  /** To-dos with all that they show. */
  taskDataTaskQueue: async () => {
    const queues = projectQueues();
    await queues.loadForms();
    return queues.taskDataTask;
  },

  /** Forms that wait to be sent, were refused, or have been sent. */
  formDataTaskQueue: async () => {
    const queues = projectQueues();
    await queues.loadForms();
    return queues.formDataTask;
  },

  /** Files that were picked for forms. */
  fileDataTaskQueue: async () => {
    const queues = projectQueues();
    await queues.loadForms();
    return queues.fileDataTask;
  },
};
