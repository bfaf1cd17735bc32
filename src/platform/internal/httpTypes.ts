import { t } from '#/core/i18n';
/** Called as bytes are transferred. `total` is 0 while it is unknown. */
export type Progress = (done: number, total: number) => void;

export interface HttpRequest {
  url: string;
  method?: string;
  headers?: Record<string, string>;
  body?: string | Blob | FormData | null;
  /** "include" sends and stores cookies. */
  credentials?: 'include' | 'omit';
  /** Milliseconds without any progress after which the request is given up. Without a timeout it waits forever. */
  timeout?: number;
  onUploadProgress?: Progress;
  onProgress?: Progress;
  signal?: AbortSignal;
}

/** The server's response, whatever its status. The body can be read several times and in several forms. */
export interface HttpAnswer {
  status: number;
  /** Names in lower case. */
  headers: Record<string, string>;
  /** The final address after redirects. */
  url: string;
  text(): Promise<string>;
  json<T>(): Promise<T>;
  base64(): Promise<string>;
  blob(): Promise<Blob>;
}

const messages = {
  network: t('网络连接失败，请稍后重试'),
  timeout: t('请求超时，请稍后重试'),
  cancelled: t('请求已取消'),
};

/** There was no response: no connection, timeout, or cancelled by the caller. */
export class NoAnswer extends Error {
  name = 'NoAnswer';

  constructor(readonly reason: keyof typeof messages) {
    super(messages[reason]);
  }
}

export const isSuccess = (status: number): boolean => status >= 200 && status < 300;
