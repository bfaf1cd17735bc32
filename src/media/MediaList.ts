import { userFolder } from '#/offline/dataFolders';
import { emit } from '#/platform/events';
import { onReconnect } from '#/platform/useReconnects';
import { type StoredRecord, storedRecord } from '#/transport/uploads/storedRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { isAtCamera } from './cameraPage';
import { isVideo, type MediaFile, needsUpload, sameFile, senders } from './files/mediaFile';
import { storeFile } from './files/storeFiles';
import { uploadFailure } from './files/uploadFailure';

/** Called with the new list. `replace` sets another list in its place. */
export type MediaChange = (files: MediaFile[], replace?: (files: readonly MediaFile[]) => void) => void;

export interface MediaListSettings {
  onChange?: MediaChange;
  /** Uploads new files at once. */
  needUpload: boolean;
  /** Shown over the page while files are uploaded. */
  loadingText?: string;
  failedText: string;
  /** Further members for the record of a stored file. */
  recordExtras?: object;
}

/**
 * The photos or videos of a form field. Uploads new files one after another and passes each step to the form. A file
 * whose upload fails stays in the list with its `error` until it is retried or deleted.
 */
export class MediaList {
  files: readonly MediaFile[] = [];
  /** The form's project. Files that are uploaded while another one is open above the form belong to it, too. */
  private readonly folder = userFolder();
  private open = false;
  private sending: MediaFile | undefined;
  private busy = false;
  /** Why the last upload failed. */
  private failure = '';
  /** Files that the user has retried here. They are uploaded even if the form uploads the others itself. */
  private readonly retried = new Set<string | undefined>();
  /** Records of the files uploaded here, by the `randomKey` that the file had before. */
  private readonly records = new Map<string | undefined, MediaFile>();
  /** Local files that were uploaded here, by their new `objectId`. */
  private readonly sources = new Map<string | undefined, MediaFile>();

  constructor(
    public settings: MediaListSettings,
    private readonly redraw: () => void,
  ) {}

  start = () => {
    this.open = true;
    senders.add(this);
    const endReconnects = onReconnect(this.sendFailed);
    void this.sendWaiting();
    return () => {
      this.open = false;
      senders.delete(this);
      endReconnects();
      if (this.sending) this.cancel(this.sending);
      this.finish();
    };
  };

  show = (files: readonly MediaFile[]) => {
    // A form may pass a list that is older than a finished upload.
    this.files = files.map(this.latestOf);
    this.redraw();
    void this.sendWaiting();
  };

  add = (files: readonly MediaFile[]) => this.change([...this.files, ...files]);

  remove = (shown: MediaFile) => {
    const file = this.latestOf(shown);
    this.change(this.files.filter((other) => !sameFile(other, file)));
    this.cancel(file);
  };

  retry = (file: MediaFile) => {
    this.retried.add(file.randomKey);
    this.replace(file, { ...file, error: undefined });
  };

  sendFailed = () => {
    for (const file of this.files.filter(({ error }) => error)) this.retry(file);
  };

  /** Replaces a file with its edited version. */
  replaceEdited = (file: MediaFile, by: MediaFile) => {
    this.replace(file, by);
    this.cancel(file);
  };

  /** The local file of a stored one, as long as the field is open. */
  sourceOf = (file: MediaFile): MediaFile => this.sources.get(file.objectId) ?? file;

  /** An uploaded photo is still shown from its local file. */
  pictureOf = (file: MediaFile): string | undefined => {
    const { thumbUrl, name, url } = file.thumbUrl || file.url ? file : this.sourceOf(file);
    return thumbUrl || (isVideo(name) ? undefined : url);
  };

  willUpload = (file: MediaFile) =>
    needsUpload(file) &&
    !file.error &&
    (this.settings.needUpload || this.retried.has(file.randomKey)) &&
    this.has(file);

  /** The record of a file, if its upload has ended since the file was shown. */
  private latestOf = (file: MediaFile): MediaFile => (!file.objectId && this.records.get(file.randomKey)) || file;

  private has = (file: MediaFile) => this.open && this.files.some((other) => sameFile(other, file));

  private cancel(file: MediaFile) {
    if (file.randomKey && !file.objectId) emit('uploadProcessCancel', file.randomKey);
  }

  private change(files: readonly MediaFile[]) {
    this.show(files);
    this.settings.onChange?.([...this.files], this.show);
  }

  private replace(file: MediaFile, by: MediaFile) {
    if (this.has(file)) this.change(this.files.map((other) => (sameFile(other, file) ? by : other)));
  }

  private async sendWaiting(): Promise<void> {
    if (this.sending || !this.open) return;
    const { loadingText } = this.settings;
    const next = this.files.filter(needsUpload).find(this.willUpload);
    if (!next) return this.finish();
    // No overlay on the camera page: it would keep the user from taking the next photo.
    if (loadingText && !this.busy && !isAtCamera()) Toast.loading(loadingText, 0);
    this.busy = true;
    this.sending = next;
    const result = await this.send(next, this.files.indexOf(next));
    this.sending = undefined;
    if (result.error && this.has(next)) this.failure = result.error;
    this.replace(next, result);
    return this.sendWaiting();
  }

  private finish() {
    if (!this.busy) return;
    if (this.failure) Toast.fail(this.failure, 3);
    else if (this.settings.loadingText) Toast.hide();
    this.busy = false;
    this.failure = '';
  }

  private async send(file: MediaFile & { name: string; length: number }, index: number): Promise<MediaFile> {
    const taskCallback = () => ({ checkCanceled: () => !this.has(file) });
    try {
      const info = await storeFile({ ...file, taskCallback }, this.folder);
      const record: StoredRecord = { ...storedRecord(info, index), ...this.settings.recordExtras };
      this.records.set(file.randomKey, record);
      this.sources.set(record.objectId, file);
      return record;
    } catch (error) {
      // The upload has already logged and reported the error.
      return { ...file, error: uploadFailure(error, this.settings.failedText) };
    }
  }
}
