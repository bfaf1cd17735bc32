import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { readSettings } from '#/core/readSettings';
import { isWebClient, platformName } from '#/platform/client';
import { Toast } from '#/widgets/overlay/Toast';

/** What a module or a message requires of the client. */
export interface ClientDemand {
  msgVer?: number;
  msgTip?: string;
  platforms?: string[];
  platformTip?: string;
  staticUrl?: unknown;
  businessCode?: unknown;
  /** The same field, as older servers spell it. */
  bussinessCode?: unknown;
  offlineH5?: unknown;
}

/** The newest version of messages that this client understands. */
const messageVersion = 7;

const supportsPlatform = ({ platforms = [], offlineH5, ...page }: ClientDemand): boolean => {
  const isWeb = isWebClient();
  const names = ['', 'all', isWeb ? 'web' : 'native', platformName];
  if (platforms.length) return platforms.some((one) => names.includes(one ?? ''));
  return !isWeb || Boolean(page.staticUrl || page.businessCode || page.bussinessCode) || offlineH5 === undefined;
};

/** Whether this client can open the described page. With `showTip`, the user sees the reason if it cannot. */
export const checkClient = (given?: ClientDemand, showTip = false): boolean => {
  const demand = readSettings<ClientDemand>(given);
  const { msgVer = 0, msgTip = t('客户端版本过低，无法打开！') } = demand;
  const { platformTip = t('请在{{name}}APP中使用此模块', { name: BASE_CONFIG.APP_NAME }) } = demand;
  const refusal = msgVer > messageVersion ? msgTip : supportsPlatform(demand) ? undefined : platformTip;
  if (refusal && showTip) Toast.info(refusal, 2);
  return refusal === undefined;
};
