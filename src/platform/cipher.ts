import { bytesToUtf8, utf8ToBytes } from '@noble/ciphers/utils.js';
import { fromUint8Array, toUint8Array } from 'js-base64';
import { randomBytes } from '#/platform/random';
import { getSecret, setSecret } from '#/platform/storage/secrets';

const KEY = 'cipherKey';
const NONCE_LENGTH = 12;

const makeKey = async (): Promise<Uint8Array> => {
  const made = randomBytes(32);
  await setSecret(KEY, fromUint8Array(made));
  return made;
};

let key: Promise<Uint8Array> | undefined;

/** The key stays on this device, in the system's protected store. */
const deviceKey = (): Promise<Uint8Array> => {
  key ??= getSecret(KEY)
    .then((stored) => (stored ? toUint8Array(stored) : makeKey()))
    .catch((error: unknown) => {
      key = undefined;
      throw error;
    });
  return key;
};

const cipher = async (nonce: Uint8Array) => (await import('@noble/ciphers/aes.js')).gcm(await deviceKey(), nonce);

/** Encrypts secrets that have to be stored in a file or a database. Only this client on this device can read them. */
export const encipher = async (text: string): Promise<string> => {
  const nonce = randomBytes(NONCE_LENGTH);
  const sealed = (await cipher(nonce)).encrypt(utf8ToBytes(text));
  return fromUint8Array(new Uint8Array([...nonce, ...sealed]));
};

export const decipher = async (base64: string): Promise<string> => {
  const bytes = toUint8Array(base64);
  const open = (await cipher(bytes.subarray(0, NONCE_LENGTH))).decrypt(bytes.subarray(NONCE_LENGTH));
  return bytesToUtf8(open);
};
