import { localId, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { localIdsIn } from '#/transport/localIds';
import { isUnanswered } from '#/transport/RequestError';
import { OfflineFormData } from '../fileStore';
import { onePerFolder, type Place } from '../runner';
import { type DataTask, downloadReply } from './items/dataTask';
import { dropFile, type FileTask, namesOf, uploadFile } from './items/fileTask';
import { type FormTask, sendForm } from './items/formTask';
import { downloadTodo, type TodoTask } from './items/todoTask';
import { serverRequests } from './serverRequests';
import { isSent, TaskItemStates } from './states';
import { TaskQueue } from './TaskQueue';
import { isRefused, showFormStates } from './todoStates';

const localIds = ({ body }: FormTask) => localIdsIn(JSON.stringify(body ?? ''));

/**
 * What is written about a record that was made here can only be sent after the form that makes it: it goes with that
 * form, which stays for so long once it is sent, as it knows the record's number.
 */
const goingForms = (forms: readonly FormTask[], all: readonly FormTask[]): FormTask[] => {
  const following = ({ id }: FormTask) => all.filter((form) => !isSent(form) && sameId(form.formId, localId(id)));
  const going = new Set(forms.flatMap((form) => (isSent(form) ? [form] : [form, ...following(form)])));
  return [...going].filter((form) => !isSent(form) || following(form).every((one) => going.has(one)));
};

/** The work of one user in one project. */
class ProjectQueues {
  readonly basicDataTask: TaskQueue<DataTask>;
  readonly taskDataTask: TaskQueue<TodoTask>;
  readonly fileDataTask: TaskQueue<FileTask>;
  readonly formDataTask: TaskQueue<FormTask>;
  private loading?: Promise<void>;

  constructor(folder: string) {
    const here: Place = { folder };
    this.basicDataTask = new TaskQueue('basicDataTask', { run: downloadReply }, here);
    this.taskDataTask = new TaskQueue<TodoTask>(
      'taskDataTask',
      {
        run: downloadTodo,
        // A to-do that comes anew from the server may have its form here already.
        onChange: () => void showFormStates(this.taskDataTask.taskItems, this.formDataTask.taskItems),
      },
      here,
    );
    this.fileDataTask = new TaskQueue('fileDataTask', { run: uploadFile }, here);
    this.formDataTask = new TaskQueue<FormTask>(
      'formDataTask',
      {
        run: (form) =>
          sendForm(form, {
            forms: this.formDataTask,
            files: this.fileDataTask,
            save: (one) => this.formDataTask.saveTask(one),
          }).catch((error) => {
            // Whoever has sent it wants it sent, also when nobody answers just then.
            if (isUnanswered(error) && storage.isLogin()) form.sendsItself = true;
            throw error;
          }),
        done: TaskItemStates.synchronized,
        // What goes out again by itself needs nobody who looks after it.
        afterFailure: ({ sendsItself }) => (sendsItself ? TaskItemStates.formPending : TaskItemStates.failed),
        goingWith: (forms) => goingForms(forms, this.formDataTask.taskItems),
        onChange: () => this.showStates(),
        onOver: (forms) => {
          const waitsOn = (form: FormTask) =>
            !isSent(form) && !isRefused(form) && this.formDataTask.taskItems.includes(form);
          // Pages that show records load them anew.
          if (!forms.every(waitsOn)) emit(RECORDS_CHANGED);
        },
        onEnd: (forms) => this.tidy(forms),
      },
      // A form names its project itself, and goes out wherever its user stands.
      { folder, mayRun: serverRequests().isOwner },
    );
  }

  /** The forms with their files and to-dos, which nobody sees one without the other. */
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
    this.showStates();
    await this.dropLeftovers().catch((error) => logError('form files', error));
  }

  /** The client may have ended after sending a form, but before its files were deleted, or while it took in a file. */
  private async dropLeftovers(): Promise<void> {
    await this.dropFiles(this.filesOf(this.formDataTask.taskItems.filter(isSent)));
    await OfflineFormData(this.fileDataTask.owner).keepOnly(
      this.fileDataTask.taskItems.flatMap(({ id }) => namesOf(id)),
    );
  }

  private showStates(): void {
    if (showFormStates(this.taskDataTask.taskItems, this.formDataTask.taskItems)) this.taskDataTask.sendChangedNotice();
  }

  /** After forms were sent or deleted. */
  private async tidy(forms: FormTask[]): Promise<void> {
    // That a to-do was answered must outlive the form that did it.
    const answered = new Set(forms.filter(isSent).map(({ taskId }) => taskId));
    for (const todo of this.taskDataTask.taskItems) {
      if (answered.has(todo.dataKey)) await this.taskDataTask.saveTask(todo);
    }
    await this.dropFiles(this.filesOf(forms));
  }

  private filesOf(forms: FormTask[]): FileTask[] {
    return forms.flatMap(localIds).flatMap((id) => this.fileDataTask.findTask(id) ?? []);
  }

  /** Deletes files from the device, unless a form that waits to be sent names them. */
  async dropFiles(files: FileTask[]): Promise<void> {
    if (!files.length) return;
    const needed = new Set(this.formDataTask.taskItems.filter((form) => !isSent(form)).flatMap(localIds));
    for (const file of files) {
      if (needed.has(file.id)) continue;
      await dropFile(file, this.fileDataTask.owner);
      await this.fileDataTask.deleteTask(file);
    }
  }
}

/** The queues of the present user and project, or of another one by its folder. */
export const projectQueues = onePerFolder((folder) => new ProjectQueues(folder));
