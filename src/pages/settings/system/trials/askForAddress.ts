import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { type MaybeNavigator, storage } from '#/core/session';
import { fillAddress } from '#/rights/fillAddress';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';

/** Asks for an address. The default is the last one that was entered for this key in the tenant. */
export const askForAddress = (key: string, first: string, question: string, use: (address: string) => void): void => {
  const take = (_event: unknown, text: string) => {
    const address = text.trim();
    LocalDataCache.setData(key, address);
    use(address);
  };
  ActionInputModal.showConfirm(question, null, {}, { onPress: take }, LocalDataCache.getData(key, first));
};

export interface PageTest {
  /** Key under which the tenant's last address is stored. */
  key: string;
  path: string;
  title: string;
  name: string;
}

/** Opens any web page as a module of the client. */
export const tryPage = (navigation: MaybeNavigator, { key, path, title, name }: PageTest): void =>
  askForAddress(key, `${BASE_URL}${path}`, t('url地址'), (address) =>
    storage.pushNext(navigation, 'ThirdPage', {
      source: { uri: fillAddress(address) },
      navInfo: { titleBar: { title } },
      params: { name },
      needCachePath: false,
    }),
  );
