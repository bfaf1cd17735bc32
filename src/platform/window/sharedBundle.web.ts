import { t } from '#/core/i18n';

// Lets the browser fetch the code of pages that are opened later. Its sources do not pass the type checker.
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
 * Fetches what several later pages share, once. The build leaves it out of the page's own scripts, so that a new user
 * does not wait for it, and names it in an element. No page that is loaded later runs without it.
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
