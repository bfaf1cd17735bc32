import { localId, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, ownTopic } from '#/platform/events';
import { openForms } from '#/platform/storage/interruptedForm';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { localIdsIn } from '#/transport/localIds';
import { OfflineFormData } from '../fileStore';
import { onePerFolder, type Place, type Report } from '../runner';
import { isLeft, isUndecided, takeTurn } from './goingOut';
import { type DataTask, downloadReply, isReplyHere } from './items/dataTask';
import { dropFile, type FileTask, namesOf, uploadFile } from './items/fileTask';
import { type FormTask, sendForm } from './items/formTask';
import { downloadTodo, isTodoHere, type TodoTask } from './items/todoTask';
import { serverRequests } from './serverRequests';
import { isSent, TaskItemStates } from './states';
import { TaskQueue } from './TaskQueue';
import { isRefused, showFormStates } from './todoStates';
import { unsentNoter } from './unsentProjects';

/** Some form of the user is left that goes out by itself. */
export const FORM_LEFT = ownTopic('formLeft');

const { formPending, synchronized, failed } = TaskItemStates;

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
  private readonly noteUnsent: (hasUnsent: boolean) => void;
  private loading?: Promise<void>;

  constructor(folder: string) {
    this.noteUnsent = unsentNoter(folder);
    const here: Place = { folder };
    this.basicDataTask = new TaskQueue('basicDataTask', { run: downloadReply, isHere: isReplyHere }, here);
    this.taskDataTask = new TaskQueue<TodoTask>(
      'taskDataTask',
      {
        run: downloadTodo,
        isHere: isTodoHere,
        // A to-do that comes anew from the server may have its form here already.
        onChange: () => void showFormStates(this.taskDataTask.taskItems, this.formDataTask.taskItems),
      },
      here,
    );
    this.fileDataTask = new TaskQueue('fileDataTask', { run: uploadFile }, here);
    this.formDataTask = new TaskQueue<FormTask>(
      'formDataTask',
      {
        run: async (form) => {
          // Whoever has begun it wants it sent, also when nobody answers just then.
          form.sendsItself = true;
          takeTurn(form, this.formDataTask.taskItems);
          await sendForm(form, {
            files: this.fileDataTask,
            save: (one) => this.formDataTask.saveTask(one),
          });
        },
        done: synchronized,
        afterFailure: (error) => (isUndecided(error) ? formPending : failed),
        goingWith: (forms) => goingForms(forms, this.formDataTask.taskItems),
        onChange: () => {
          this.showStates();
          if (this.formsLeft().length) emit(FORM_LEFT);
        },
        onOver: (forms) => {
          const waitsOn = (form: FormTask) =>
            !isSent(form) && !isRefused(form) && this.formDataTask.taskItems.includes(form);
          // Pages that show records load them anew.
          if (!forms.every(waitsOn)) emit(RECORDS_CHANGED);
        },
        onEnd: async (forms) => {
          await this.tidy(forms);
          // Now the server answers, and what was written about the same record has its turn.
          if (forms.some((form) => isSent(form) && this.formDataTask.taskItems.includes(form))) await this.sendForms();
        },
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

  private formsLeft(): FormTask[] {
    const { taskItems } = this.formDataTask;
    return taskItems.filter((form) => isLeft(form, taskItems));
  }

  /** Begins the forms that go out by themselves. Resolves to how many of them its user has opened meanwhile. */
  async sendForms(report?: Report): Promise<number> {
    await this.loadForms();
    const isOpen = await openForms();
    const waiting = this.formsLeft();
    // He may be correcting them: their page sends them, or leaves them for later.
    const ready = waiting.filter(({ id }) => !isOpen(id));
    await Promise.all(ready.map((form) => this.formDataTask.startTask(form, report)));
    return waiting.length - ready.length;
  }

  private showStates(): void {
    this.noteUnsent(!this.formDataTask.taskItems.every(isSent));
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
