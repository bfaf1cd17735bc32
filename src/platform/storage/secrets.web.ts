import { t } from '#/core/i18n';
import { inOrder } from '../internal/inOrder';
import { changeStore, readStore } from '../internal/storage/browserStore';
import { Unavailable } from '../unavailable';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const KEY = 'secrets';

/** The key cannot be exported: scripts can use it, but not read it. */
const storedKey = () => readStore<CryptoKey | undefined>('keys', (store) => store.get(KEY));

const makeKey = async (): Promise<CryptoKey> => {
  if (!globalThis.crypto?.subtle) throw new Unavailable(t('当前浏览器环境无法安全保存密码，请使用https地址访问'));
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  // Two tabs may create a key at the same time. The first one is stored, and both use it.
  await changeStore('keys', (store) => {
    store.get(KEY).onsuccess = ({ target }) => {
      if (!(target as IDBRequest).result) store.put(made, KEY);
    };
  });
  return (await storedKey()) ?? made;
};

/** Returns a secret, which only this client in this browser can decrypt. */
export const getSecret = async (name: string): Promise<string | null> => {
  const sealed = await readStore<Sealed | undefined>('secrets', (store) => store.get(name));
  const key = sealed && (await storedKey());
  if (!key) return null;
  const open = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, key, sealed.data);
  return new TextDecoder().decode(open);
};

const changes = inOrder();

export const setSecret = (name: string, value: string): Promise<void> =>
  changes(name, async () => {
    const key = (await storedKey()) ?? (await makeKey());
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(value));
    await changeStore('secrets', (store) => store.put({ iv, data } satisfies Sealed, name));
  });

export const removeSecret = (name: string): Promise<void> =>
  changes(name, () => changeStore('secrets', (store) => store.delete(name)));
