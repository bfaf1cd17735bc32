/** What the offline store keeps apart; each kind has a folder named by its code. */
export const OfflineDataTypes = {
  /** Replies that a whole project needs. */
  basicData: { code: 'basicData', name: '基础数据' },
  /** Attachment answers and files of downloaded to-dos. */
  fileData: { code: 'fileData', name: '文件数据' },
  /** Details of downloaded to-dos. */
  taskData: { code: 'taskData', name: '待办数据' },
  /** What came with drawings and models, such as the bills on them. */
  modelData: { code: 'modelData', name: '模型和图纸' },
  /** Details and photos of bills that were downloaded by condition. */
  billData: { code: 'billData', name: '缓存单据' },
  /** The task queues, one entry each. */
  taskQuene: { code: 'taskQuene', name: '任务队列数据' },
  /** Files picked for forms that wait to be sent. */
  formData: { code: 'formData', name: '单据数据' },
  defaultData: { code: 'defaultData', name: '默认数据' },
  /** Values of web modules, and replies that a feature wants kept. */
  localData: { code: 'localData', name: '本地缓存数据' },
} as const;

export type OfflineDataType = (typeof OfflineDataTypes)[keyof typeof OfflineDataTypes];
