import { isStandardV5 } from '../../env';

export const login = {
  /** The header of the home page hides the tenant's name. */
  forceSingleTenant: () => false,
  /** Users with a single tenant can open the tenant selection too. */
  showChangeTenant: () => true,

  forgotPasswordTip: () => '',
  hasForgetPwdModule: () => true,
  /** After a login with the initial password, the user has to set a new one. */
  resetDefaultPassword: () => false,

  getPrivateDisplayName: () => '《奎林信息保护及隐私政策》',
  /** Path below the address of the API server. */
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
  /** Accepting the privacy policy is recorded as a usage event. */
  privateEvent: () => false,
  validPassword: (_password: string) => true,
  validPasswordTip: (text?: string) => text || '密码强度不够',
};
