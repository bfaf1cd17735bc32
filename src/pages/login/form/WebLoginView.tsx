import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PageView } from '#/bridge/PageView';
import { type HostMethods, ThirdBrowser } from '#/bridge/ThirdBrowser';
import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { inLanguage, t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color } from '#/core/tokens';
import { useLatest } from '#/platform/useLatest';
import { AccountInfoCache } from '#/services/account/accountCache';
import { BrokenView } from '#/transport/network/BrokenView';
import type { LoginFormProps } from './LoginForm';

/** Functions that this web page can call in addition to the client's usual ones. */
const methods: HostMethods['injectJS'] = [
  ['loginAction', ['username', 'password', 'isInner']],
  ['fogotAction', ['username']],
  ['privateShowAction', []],
  ['privateUpdateAction', ['isDisabled']],
  ['lastUserInfo', ['callbackName']],
];

const loginAddress = (): string => {
  const path = EditionConfig.customLoginUrl() || '';
  if (/^https?:/i.test(path)) return path;
  return `${BASE_URL}${path.startsWith('/') ? '' : '/'}${path}`;
};

/** The login page of editions that have their own web page. It logs in through functions of the client. */
export default function WebLoginView(props: LoginFormProps) {
  const [uri] = useState(() => inLanguage(loginAddress()));
  const [hasFailed, setFailed] = useState(false);
  const latest = useLatest(props);

  /** Only the login page itself gets the stored password, not the pages to which it may lead. */
  const reportLastUser = async (callbackName: unknown, page: PageView) => {
    if (!callbackName || page.origin !== new URL(uri).origin) return;
    const username = latest.current.userName;
    const last = await new AccountInfoCache().getCurrentAccountInfo();
    page.call(callbackName, { username, password: (last?.key === username && last.value) || '' });
  };

  const [onUserMessage] = useState((): HostMethods['onUserMessage'] => (name, data, page) => {
    const form = latest.current;
    const username = String(data.username ?? '');
    if (name === 'loginAction') form.loginAction(username, String(data.password ?? ''));
    else if (name === 'fogotAction') form.fogotAction(username);
    else if (name === 'privateShowAction') form.privateShowAction();
    else if (name === 'privateUpdateAction') form.privateUpdateAction(data.isDisabled !== false);
    else if (name === 'lastUserInfo') {
      reportLastUser(data.callbackName, page).catch((error: unknown) => logError('lastUserInfo', error));
    } else return false;
    return true;
  });

  if (hasFailed) return <BrokenView onRetry={() => setFailed(false)} />;
  return (
    <View style={styles.page}>
      <ThirdBrowser
        source={{ uri }}
        label={t('登录')}
        initParams={{ isDisabled: props.isDisabled !== false }}
        injectJS={methods}
        onUserMessage={onUserMessage}
        onError={() => setFailed(true)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
