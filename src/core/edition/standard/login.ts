import { isStandardV5 } from '../../env';

export const login = {
  /** The home header hides the tenant's name. */
  forceSingleTenant: () => false,
  /** The tenant can be changed also by users who have only one. */
  showChangeTenant: () => true,

  forgotPasswordTip: () => '',
  hasForgetPwdModule: () => true,
  /** After a login with the initial password a new one must be set. */
  resetDefaultPassword: () => false,

  getPrivateDisplayName: () => '《奎林信息保护及隐私政策》',
  /** Below the address of the API server. */
  getPrivateHtmlPath: () => 'app-md/private.html',
  getPrivatePageTitle: () => '奎林信息保护及隐私政策',
  isShowPrivate: () => true,

  customLoginUrl: () => '/h5Login.html',
  hasEmailLogin: () => false,
  hasLoginFooterImage: () => false,
  hasPasswordLogin: () => true,
  /** The login page opens with the password fields. */
  initLoginType: () => true,
  isBase64: () => false,
  isCustomLoginPage: () => false,
  isDES: () => false,
  isHasSmsLogin: () => true,
  isNewLoginStyle: isStandardV5,
  isShowPrivateAlert: () => false,
  loginTips: () => '',
  needLoginTest: () => false,
  passwordRuleTip: (text?: string) => text || '请输入8-16位数字、字母和符号至少包含两种。',
  /** A usage event records that the privacy policy was accepted. */
  privateEvent: () => false,
  validPassword: (_password: string) => true,
  validPasswordTip: (text?: string) => text || '密码强度不够',
};
