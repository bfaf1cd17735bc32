import type { Id } from '#/core/ids';
import type { FileOption } from '#/preview';
import type { Notice } from '#/services/bills/notices';
import type { StoredDocument, TaskTemplate } from '#/services/tasks';

/** A record of another module, as a task stores it. `extData` is the link that opens the record. */
export interface RelatedForm {
  name?: string;
  extData?: string;
  [member: string]: unknown;
}

/** What a task is about. */
export interface TaskParams {
  /** Offers only the templates of this module. */
  moduleCode?: string;
  item?: { id: Id };
  formInfo?: RelatedForm;
  /** The record to which the new task is linked. */
  relation?: Notice['relation'];
  /** A file of the document store, with the options for its preview. */
  file?: StoredDocument;
  docParams?: FileOption;
  type?: string;
}

export interface TaskCreateParams {
  templateItem: TaskTemplate;
  taskType: string;
  taskParams: TaskParams;
  title?: string;
}
