import { processUrlParams } from '#/core/constants';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { platformName } from '#/platform/client';
import { canOpenApp, openApp } from '#/platform/device/apps';
import { Unavailable } from '#/platform/unavailable';
import { Toast } from '#/widgets/overlay/Toast';
import { flag, type PageData, type Plugin } from '../action';
import { Refusal } from '../refusal';

interface AppRequest {
  appKey: string;
  /** iOS: the rest of the address. Android: the extras for the application. */
  params?: string | ({ activityClassName?: string } & Record<string, unknown>);
}

/** Only applications listed in the build get the login token. */
const fillFor = (appKey: string) => (text: string) =>
  processUrlParams(text, BASE_CONFIG.APPS_WITH_LOGIN.includes(appKey) ? [] : [{ key: '{token}', value: '' }]);

const start = ({ appKey, params }: AppRequest): Promise<boolean> => {
  const fill = fillFor(appKey);
  if (platformName === 'ios') return openApp(fill(appKey) + (typeof params === 'string' ? fill(params) : ''));
  const { activityClassName, ...extra } = typeof params === 'object' ? params : {};
  return openApp(appKey, { activity: activityClassName, extra: JSON.parse(fill(JSON.stringify(extra))) });
};

const check = ({ appKey }: AppRequest): Promise<boolean> => canOpenApp(fillFor(appKey)(appKey));

/**
 * Answers with an empty text after the ok. If the page passes no callback function, the result is shown to the user.
 */
const withResultShown = (run: (request: AppRequest) => Promise<boolean>) => async (request: AppRequest & PageData) => {
  const showResult = (text: string) => {
    if (!request.callbackName) Toast.info(text);
  };
  try {
    if (!(await run(request))) throw new Refusal(t('无法打开'));
    showResult(t('打开成功'));
    return '';
  } catch (error) {
    if (error instanceof Unavailable) showResult(t(error.message));
    else if (error instanceof Refusal) showResult(t('打开失败'));
    else showResult(`${t('打开出错:')}${error instanceof Error ? error.message : ''}`);
    throw error;
  }
};

export const otherApps: Plugin = {
  openThirdApp: flag<AppRequest>(withResultShown(start), 'appKey', 'params', 'callbackName'),
  canOpenThirdApp: flag<AppRequest>(withResultShown(check), 'appKey', 'callbackName'),
};
