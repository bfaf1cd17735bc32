import { projectQueues } from './ProjectQueues';

/** The queues of the current user and project. They are read from the device on first use. */
export const TaskManager = {
  /** Replies of the server that the project needs offline. */
  basicDataTaskQueue: () => projectQueues().basicDataTask.load(),

  /** To-dos with all data that their pages show. */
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
