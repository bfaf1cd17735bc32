/*
 * Turns the data of a task into an object of the class that its taskType names. FileTaskRunner
 * calls this when it stores a task and again when it runs the stored row, so a code must stay in
 * the table as long as rows use it. For an unknown code the result is undefined, which the runner
 * turns into an error.
 */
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

/** The classes of tasks, by the code in the table and from web pages. */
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

/** Undefined for a type that this client does not know. */
export const createTask = (place: TaskPlace, data: FileTaskData): OfflineFileTask | undefined => {
  const type = data.taskType ?? '';
  // Without hasOwn, a code such as "toString" would find a function that the table inherits.
  const Task = Object.hasOwn(TaskTypes, type) ? TaskTypes[type] : undefined;
  return Task && new Task(place, data);
};
