import type { Id } from '#/core/ids';
import type { FileOption } from '#/preview';
import type { Notice } from '#/services/bills/notices';
import type { StoredDocument, TaskTemplate } from '#/services/tasks';

/** A record of another module, as a task carries it along; the text opens it again. */
export interface RelatedForm {
  name?: string;
  extData?: string;
  [member: string]: unknown;
}

/** What a task is about. */
export interface TaskParams {
  /** Offers only the templates that this module may start. */
  moduleCode?: string;
  item?: { id: Id };
  formInfo?: RelatedForm;
  /** The record to which the new task is tied. */
  relation?: Notice['relation'];
  /** A file of the document store, with what opens its preview. */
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
