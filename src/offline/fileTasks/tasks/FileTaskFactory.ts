import {
  BimDownloadTask,
  KDocDownloadTask,
  PackageDownloadTask,
  PfoDownloadTask,
} from './downloads/addressedDownloads';
import { DownloadTask } from './downloads/DownloadTask';
import { UrlDownloadTask } from './downloads/UrlDownloadTask';
import type { FileTaskData, OfflineFileTask, TaskPlace } from './OfflineFileTask';
import { AppGalleryUploadTask, PfoUploadTask } from './uploads/attachmentUploads';
import { ObsUploadTask, OssUploadTask } from './uploads/bucketUploads';
import { KDocUploadTask } from './uploads/KDocUploadTask';
import { UploadTask } from './uploads/UploadTask';

type TaskClass = new (place: TaskPlace, data: FileTaskData) => OfflineFileTask;

/** By the code that rows and web pages give. */
const TaskTypes: Record<string, TaskClass> = {
  PfoDownloadTask,
  PfoUploadTask,
  OssUploadTask,
  ObsUploadTask,
  BimDownloadTask,
  H5DownloadTask: PackageDownloadTask,
  PackageDownloadTask,
  KDocDownloadTask,
  DownloadTask,
  UploadTask,
  KDocUploadTask,
  UrlDownloadTask,
  AppGalleryUploadTask,
};

/** Nothing for a type that this client does not know. */
export const createTask = (place: TaskPlace, data: FileTaskData): OfflineFileTask | undefined => {
  const type = data.taskType ?? '';
  const Task = Object.hasOwn(TaskTypes, type) ? TaskTypes[type] : undefined;
  return Task && new Task(place, data);
};
