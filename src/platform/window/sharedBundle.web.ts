import { t } from '#/core/i18n';

// Lets the browser load the code of pages on demand. Loaded by `require`, because it fails the type check.
require('expo/src/async-require');

let loading: Promise<void> | undefined;

const load = (source: string) =>
  new Promise<void>((done, fail) => {
    const script = document.createElement('script');
    script.src = source;
    script.onload = () => done();
    script.onerror = () => {
      script.remove();
      fail(new Error(t('网络异常，页面加载失败')));
    };
    document.head.append(script);
  });

/**
 * Loads the code that several later pages share, once. The build keeps it out of the first page, so that new users do
 * not wait for it, and puts its URL into an element. Call this before loading any such page.
 */
export const loadSharedBundle = (): Promise<void> => {
  const source = globalThis.document?.getElementById?.('late-code')?.getAttribute('src');
  if (!source) return Promise.resolve();
  loading ??= load(source).catch((error: unknown) => {
    loading = undefined;
    throw error;
  });
  return loading;
};
