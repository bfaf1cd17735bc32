import { type Id, localId, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, ownTopic } from '#/platform/events';
import { openForms } from '#/platform/storage/interruptedForm';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { localIdsIn } from '#/transport/localIds';
import { idIn } from '#/transport/receipt';
import { OfflineData, OfflineDataTypes, OfflineFormData } from '../dataFolders';
import { onePerFolder, type Place, type Report } from '../runner';
import { filesInOpenForms } from './filesInOpenForms';
import { type DataTask, downloadReply, isReplyStored } from './items/dataTask';
import { deletePickedFile, type FileTask, namesOf, uploadFile } from './items/fileTask';
import { type FormTask, sendForm } from './items/formTask';
import { downloadTodo, isTodoStored, type TodoTask } from './items/todoTask';
import { canBeSentAgain, checkNamesake, prepareToSend, waitsToBeSent } from './sendingOrder';
import { serverRequests } from './serverRequests';
import { isSent, TaskItemStates } from './states';
import { TaskQueue } from './TaskQueue';
import { isRefused, updateTodoStates } from './todoStates';
import { unsentNoter } from './unsentProjects';

/** Emitted when a form waits that the client sends automatically. */
export const FORM_WAITING = ownTopic('formLeft');

const { formPending, synchronized, failed } = TaskItemStates;

const localIds = ({ body }: FormTask) => localIdsIn(JSON.stringify(body ?? ''));

/**
 * Which forms are deleted together. Forms about a record created on this device cannot be sent without the form that
 * creates it, so they are deleted with it. Once sent, that form stays until they are sent, too, because it contains the
 * id of the record.
 */
const formsToDelete = (forms: readonly FormTask[], all: readonly FormTask[]): FormTask[] => {
  const following = ({ id }: FormTask) => all.filter((form) => !isSent(form) && sameId(form.formId, localId(id)));
  const going = new Set(forms.flatMap((form) => (isSent(form) ? [form] : [form, ...following(form)])));
  return [...going].filter((form) => !isSent(form) || following(form).every((one) => going.has(one)));
};

/** A record that was created on this device, by the key of its form. */
interface CreatedRecord {
  key: string;
  dataType?: string;
  /** The server's id. */
  id: Id;
}

const createdBy = (forms: readonly FormTask[]): CreatedRecord[] =>
  forms.flatMap((form) => {
    const id = isSent(form) && !form.formId ? idIn(form.retData) : undefined;
    return id === undefined ? [] : { key: form.id, dataType: form.dataType, id };
  });

const CREATED = 'createdRecords';

/** The queues of one user in one project. */
class ProjectQueues {
  readonly basicDataTask: TaskQueue<DataTask>;
  readonly taskDataTask: TaskQueue<TodoTask>;
  readonly fileDataTask: TaskQueue<FileTask>;
  readonly formDataTask: TaskQueue<FormTask>;
  private readonly noteUnsent: (hasUnsent: boolean) => void;
  private readonly store: OfflineData;
  /** Stored as soon as a record is sent, because the log may be cleared at any time. */
  private created: CreatedRecord[] = [];
  private loading?: Promise<void>;

  constructor(folder: string) {
    this.noteUnsent = unsentNoter(folder);
    this.store = new OfflineData(OfflineDataTypes.taskQuene, folder);
    const here: Place = { folder };
    this.basicDataTask = new TaskQueue('basicDataTask', { run: downloadReply, hasData: isReplyStored }, here);
    this.taskDataTask = new TaskQueue<TodoTask>(
      'taskDataTask',
      {
        run: downloadTodo,
        hasData: isTodoStored,
        // A to-do that the server sends again may already have its form here.
        onChange: () => void updateTodoStates(this.taskDataTask.taskItems, this.formDataTask.taskItems),
      },
      here,
    );
    this.fileDataTask = new TaskQueue('fileDataTask', { run: uploadFile }, here);
    const { isOwner, checkOwner } = serverRequests();
    this.formDataTask = new TaskQueue<FormTask>(
      'formDataTask',
      {
        run: async (form) => {
          // Starting a form means that the user wants it sent. If the server does not answer now, it is sent again
          // later.
          form.sendsItself = true;
          const { formId } = form;
          prepareToSend(form, this.formDataTask.taskItems, this.createdRecords);
          // The form that created the record may be deleted from now on, so store the server's id, unless the device is
          // full.
          if (form.formId !== formId)
            await this.formDataTask.saveTask(form).catch((error) => logError('a form about a new record', error));
          // Another user may have logged in meanwhile, and `sendForm` sends with the present login.
          checkOwner();
          await sendForm(form, {
            files: this.fileDataTask,
            save: (one) => this.formDataTask.saveTask(one),
            checkNamesake: (id) => checkNamesake(id, form, this.formDataTask.taskItems),
          });
        },
        done: synchronized,
        afterFailure: (error) => (canBeSentAgain(error) ? formPending : failed),
        keepsRunning: true,
        deletedWith: (forms) => formsToDelete(forms, this.formDataTask.taskItems),
        onChange: () => {
          this.updateStates();
          const forms = this.formDataTask.taskItems;
          // Each form is compared with all earlier ones, so this must end at the first that waits.
          if (forms.some((form) => waitsToBeSent(form, forms))) emit(FORM_WAITING);
        },
        onEnded: (forms) => {
          const waitsOn = (form: FormTask) =>
            !isSent(form) && !isRefused(form) && this.formDataTask.taskItems.includes(form);
          // Pages that show records reload them.
          if (!forms.every(waitsOn)) emit(RECORDS_CHANGED);
        },
        onStored: async (forms) => {
          await this.tidy(forms);
          // The server is answering, so the next forms about the same records can be sent.
          if (forms.some((form) => isSent(form) && this.formDataTask.taskItems.includes(form))) await this.sendForms();
        },
      },
      // A form contains the id of its project, so it can be sent while the user is in another one.
      { folder, mayRun: isOwner },
    );
  }

  /** Loads the forms together with their files and to-dos, because pages need all of them. */
  async loadForms(): Promise<void> {
    this.loading ??= this.readForms();
    try {
      await this.loading;
    } catch (error) {
      this.loading = undefined;
      throw error;
    }
  }

  private async readForms(): Promise<void> {
    await Promise.all([this.fileDataTask.load(), this.taskDataTask.load(), this.formDataTask.load()]);
    this.created = await this.store.loadData(CREATED, this.created).catch((error) => {
      logError('created records', error);
      return [];
    });
    // The client may have ended just before it stored the latest.
    await this.keepCreated(createdBy(this.formDataTask.taskItems));
    this.updateStates();
    await this.dropLeftovers().catch((error) => logError('form files', error));
  }

  /** Deletes files that no form needs. They remain if the client ends after sending a form, or while copying a file. */
  private async dropLeftovers(): Promise<void> {
    await this.dropFiles(this.filesOf(this.formDataTask.taskItems.filter(isSent)));
    await OfflineFormData(this.fileDataTask.owner).keepOnly(
      this.fileDataTask.taskItems.flatMap(({ id }) => namesOf(id)),
    );
  }

  private formsToSend(): FormTask[] {
    const { taskItems } = this.formDataTask;
    return taskItems.filter((form) => waitsToBeSent(form, taskItems));
  }

  /**
   * Starts the forms that are sent automatically. Resolves to how many were skipped because the user has opened them.
   */
  async sendForms(report?: Report): Promise<number> {
    await this.loadForms();
    const isOpen = await openForms();
    const waiting = this.formsToSend();
    // The user may be correcting an open form. Its page then sends it or leaves it for later.
    const ready = waiting.filter(({ id }) => !isOpen(id));
    await Promise.all(ready.map((form) => this.formDataTask.startTask(form, report)));
    return waiting.length - ready.length;
  }

  private updateStates(): void {
    this.noteUnsent(!this.formDataTask.taskItems.every(isSent));
    if (updateTodoStates(this.taskDataTask.taskItems, this.formDataTask.taskItems))
      this.taskDataTask.sendChangedNotice();
  }

  /**
   * The records that were created on this device and have reached the server. Pages, interrupted forms and unsaved
   * readings may name them by their local ids long after the log was cleared.
   */
  get createdRecords(): CreatedRecord[] {
    return [...this.created, ...createdBy(this.formDataTask.taskItems)];
  }

  private async keepCreated(records: CreatedRecord[]): Promise<void> {
    const known = new Set(this.created.map(({ key }) => key));
    const fresh = records.filter(({ key }) => !known.has(key));
    if (!fresh.length) return;
    this.created = [...this.created, ...fresh];
    await this.store.saveData(CREATED, this.created).catch((error) => logError('created records', error));
  }

  /** Cleans up after forms were sent or deleted. */
  private async tidy(forms: FormTask[]): Promise<void> {
    await this.keepCreated(createdBy(forms));
    // Stores the state of answered to-dos, because they must keep it after their forms are deleted.
    const answered = new Set(forms.filter(isSent).map(({ taskId }) => taskId));
    for (const todo of this.taskDataTask.taskItems) {
      if (answered.has(todo.dataKey)) await this.taskDataTask.saveTask(todo);
    }
    await this.dropFiles(this.filesOf(forms));
  }

  private filesOf(forms: FormTask[]): FileTask[] {
    return forms.flatMap(localIds).flatMap((id) => this.fileDataTask.findTask(id) ?? []);
  }

  /**
   * Deletes files from the device, except those that unsent forms need. The user may have been correcting a form when
   * the client ended, and submit the correction after the queue has sent the older version.
   */
  async dropFiles(files: FileTask[]): Promise<void> {
    if (!files.length) return;
    const inHand = await filesInOpenForms();
    const needed = new Set(this.formDataTask.taskItems.filter((form) => !isSent(form)).flatMap(localIds));
    for (const file of files) {
      if (needed.has(file.id) || inHand.has(file.id)) continue;
      await deletePickedFile(file, this.fileDataTask.owner);
      await this.fileDataTask.deleteTask(file);
    }
  }
}

/** The queues of the current user and project, or those of the given folder. */
export const projectQueues = onePerFolder((folder) => new ProjectQueues(folder));
