/** Keys and addresses that the build sets for the login. An empty text switches the function off. */
export const loginSettings = {
  /** 16 digits that the server knows, too. Only editions that encrypt the password need them. */
  cipherKey: process.env.EXPO_PUBLIC_LOGIN_CIPHER_KEY ?? '',
  captchaId: process.env.EXPO_PUBLIC_CAPTCHA_ID ?? '',
  /** A login with this account switches the session to the test server, for the reviewers of the app stores. */
  testLoginName: process.env.EXPO_PUBLIC_TEST_LOGIN_NAME ?? '',
  testLoginPassword: process.env.EXPO_PUBLIC_TEST_LOGIN_PASSWORD ?? '',
  testServerUrl: process.env.EXPO_PUBLIC_TEST_SERVER_URL ?? '',
  /** Sign-in page of the customer's own network. */
  innerHostUrl: process.env.EXPO_PUBLIC_INNER_HOST_URL ?? '',
};
