/** The kinds of data in the offline store. Each has a folder that is named after its code. */
export const OfflineDataTypes = {
  /** Replies that the whole project needs. */
  basicData: { code: 'basicData', name: '基础数据' },
  /** Files of downloaded to-dos, and the replies with their addresses. */
  fileData: { code: 'fileData', name: '文件数据' },
  /** Details of downloaded to-dos. */
  taskData: { code: 'taskData', name: '待办数据' },
  /** Data that came with drawings and models, such as the bills on them. */
  modelData: { code: 'modelData', name: '模型和图纸' },
  /** Details and photos of bills that were downloaded by condition. */
  billData: { code: 'billData', name: '缓存单据' },
  /** The task queues, with one entry for each task. */
  taskQuene: { code: 'taskQuene', name: '任务队列数据' },
  /** Files that were selected for unsent forms. */
  formData: { code: 'formData', name: '单据数据' },
  defaultData: { code: 'defaultData', name: '默认数据' },
  /** Values of web modules, and replies that a feature wants to keep. */
  localData: { code: 'localData', name: '本地缓存数据' },
} as const;

export type OfflineDataType = (typeof OfflineDataTypes)[keyof typeof OfflineDataTypes];
