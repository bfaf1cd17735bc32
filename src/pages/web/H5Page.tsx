/*
 * Shows a web page in WebFrame, with an optional menu that replaces its address. The page first
 * determines its own address, but an address already chosen in the session takes precedence over
 * it. A choice from the menu is written to storage.h5Source as well as to the state, so pages
 * opened afterwards start with it too.
 */
import { useState } from 'react';
import { absolute, withLogin, withoutToken } from '#/bridge/address';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { WebPageSource } from '#/platform/window/WebPage';
import { menuAddress } from '#/rights/modules';
import { ActionInputModal, type InputAction } from '#/widgets/dialogs/ActionInputModal';
import { environments } from './environments';
import { WebFrame, type WebNavigation } from './WebFrame';

interface Props {
  navigation: WebNavigation;
  route?: { params?: { source?: { uri: string }; hasMoreMenu?: boolean; title?: string; menuId?: Id } };
}

/** The web page of a settings entry. Developers can open all such pages in another environment. */
export default function H5Page({ navigation, route }: Props) {
  const { source: given, hasMoreMenu, title, menuId } = route?.params ?? {};
  // Determined once per mount. An address found through menuId wins and gets the login added;
  // otherwise the uri of the route is made absolute. With neither, the result is null.
  const [own] = useState<WebPageSource | null>(() => {
    const url = menuId && menuAddress(menuId);
    if (url) return { uri: withLogin(url) };
    return given ? { uri: absolute(given.uri) } : null;
  });
  const [source, setSource] = useState<WebPageSource | null>(storage.h5Source ?? own);

  const choose = (address: string) => {
    storage.h5Source = { uri: address };
    setSource(storage.h5Source);
  };
  const ownAddress = own && 'uri' in own ? own.uri : '';
  // The token is removed before the address is compared with the environments and offered for
  // editing. It is also the key of WebFrame, so a different address mounts a fresh frame.
  const address = source && 'uri' in source ? withoutToken(source.uri) : '';

  const menu = {
    rows: [
      ...environments.map(({ title: name, address: key }) => ({ key, title: name, active: address === key })),
      { key: 'type', title: t('设置H5页面地址') },
      { key: 'own', title: t('还原为默认环境H5地址') },
    ],
    // Environment rows use their address as key, so any key except own and type is itself the
    // address to open.
    onSelect: (key: string) => {
      if (key === 'own') choose(ownAddress);
      else if (key !== 'type') choose(key);
      else {
        const ok: InputAction = { onPress: (_event, text) => choose(absolute(text.trim())) };
        ActionInputModal.showConfirm(t('页面地址'), null, {}, ok, address);
      }
    },
  };

  return (
    <WebFrame
      key={address}
      navigation={navigation}
      source={source}
      title={title}
      menu={hasMoreMenu ? menu : undefined}
    />
  );
}
