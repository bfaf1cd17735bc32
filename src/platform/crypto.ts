import { md5 as md5Hash } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { decode, encode, fromUint8Array, toUint8Array } from 'js-base64';
import { loadSharedBundle } from '#/platform/window/sharedBundle';

export { randomBytes } from '#/platform/random';

/** MD5 of the UTF-8 bytes, as 32 lower-case hex digits. Only for names and for detecting changes, not for security. */
export const md5 = (text: string): string => md5Bytes(utf8ToBytes(text));
const md5Bytes = (bytes: Uint8Array): string => bytesToHex(md5Hash(bytes));

/** MD5 of data that arrives in pieces. */
export const md5Stream = () => {
  const hash = md5Hash.create();
  return { add: (bytes: Uint8Array) => void hash.update(bytes), end: () => bytesToHex(hash.digest()) };
};

/** Base64 of the text's UTF-8 bytes, and back. */
export const toBase64 = (text: string): string => encode(text);
export const fromBase64 = (base64: string): string => decode(base64);

/** AES-128, ECB, PKCS#7, as the server expects it. Few editions need it, so its code is loaded on first use. */
const cipher = async (key: string) => {
  await loadSharedBundle();
  return (await import('@noble/ciphers/aes.js')).ecb(utf8ToBytes(key));
};

/** Takes a text and a key of 16 characters. Returns Base64. */
export const aesEncrypt = async (text: string, key: string): Promise<string> =>
  fromUint8Array((await cipher(key)).encrypt(utf8ToBytes(text)));
export const aesDecrypt = async (base64: string, key: string): Promise<string> =>
  fromBase64(fromUint8Array((await cipher(key)).decrypt(toUint8Array(base64))));

/** One-way and deliberately slow. Each password has its own random salt. */
export const hashPassword = async (password: string, salt: string): Promise<string> => {
  await loadSharedBundle();
  const [{ pbkdf2Async }, { sha256 }] = await Promise.all([
    import('@noble/hashes/pbkdf2.js'),
    import('@noble/hashes/sha2.js'),
  ]);
  return bytesToHex(await pbkdf2Async(sha256, utf8ToBytes(password), utf8ToBytes(salt), { c: 20_000, dkLen: 32 }));
};
