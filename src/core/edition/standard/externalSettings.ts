import { settingText } from '#/core/settingTexts';
import { BASE_CONFIG, isStandard } from '../../env';

/** Settings that editions define but the client does not use. To use one, move it to the file of its subject. */
export const externalSettings = {
  checkPointPageConfig: () => ({ pageName: 'CheckPointPage' }),
  convertStateShowColor: <Value>(value: Value): Value => value,
  convertStateShowName: <Value>(value: Value): Value => value,
  getCompanyName: () => '奎林',
  getInspectionTypes: () => [
    { code: 'inspection', name: '问题整改' },
    { code: 'acceptance', name: '隐蔽验收' },
    { code: 'practice', name: '优秀做法' },
  ],
  getJssdkVersion: () => '3.6.56',
  getPrivateConfigPath: () => 'config.html',
  hasContactModule: () => true,
  hasFeedbackModule: () => true,
  hasLogoutModule: () => true,
  hasQualityModule: () => true,
  /** The bottom bar of design documents has rounded corners. */
  hasRadius: () => true,
  hasSubscribeModule: isStandard,
  hasTaskModule: isStandard,
  hasUpdateModule: () => true,
  isDownloadJssdk: () => true,
  isI18n: () => Boolean(BASE_CONFIG.SEVERAL_LANGUAGES),
  isInnerLogin: () => false,
  isKeyboardMode: () => false,
  isSeasonHasTypes: () => true,
  isTwoLine: () => true,
  moduleSetting: (): Record<string, unknown> => ({}),
  needHomeTabActiveIcon: isStandard,
  /** After a login, the remembered tenant is checked against the user's tenants. */
  needUpdateTenantInfo: () => true,
  safetyAttachmentsConfig: () => ({ enable: false, title: settingText('附件'), require: false, maxLength: 999 }),
  useNewBimChoosePage: isStandard,
  useRemoteHtml: () => false,
};
