import { t } from '#/core/i18n';
import { send } from '#/platform/http';
import { isSuccess } from './httpTypes';
import { TransferFailed, type Upload, type UploadRequest } from './transferTypes';

const bodyOf = (file: Blob, { file: { name }, fields }: UploadRequest): Blob | FormData => {
  if (!fields) return file;
  const form = new FormData();
  for (const [field, value] of Object.entries(fields)) form.append(field, value);
  form.append('file', file, name);
  return form;
};

/** Milliseconds without any progress after which an upload is given up, because other uploads wait for it. */
const SILENCE = 120_000;

/** Uploads the content that `open` returns for the file. */
export const sendFile = (request: UploadRequest, open: (file: UploadRequest['file']) => Promise<Blob>): Upload => {
  const stopper = new AbortController();
  const run = async () => {
    const answer = await send({
      url: request.url,
      method: request.method ?? 'POST',
      headers: request.headers,
      body: bodyOf(await open(request.file), request),
      onUploadProgress: request.onProgress,
      signal: stopper.signal,
      timeout: SILENCE,
    });
    if (!isSuccess(answer.status))
      throw new TransferFailed(t('上传失败, statusCode: {{status}}', { status: answer.status }), answer.status, answer);
    return answer;
  };
  return { done: run(), cancel: () => stopper.abort() };
};
