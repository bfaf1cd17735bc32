/*
 * Compares the AES, MD5 and Base64 helpers with Node.js as an independent reference, then checks
 * that a password hash repeats for equal input and changes with salt or password.
 */
import { createCipheriv, createHash } from 'node:crypto';
import { aesDecrypt, aesEncrypt, fromBase64, hashPassword, md5, toBase64 } from './crypto';

/**
 * The 16-byte text fills one AES block exactly, so PKCS#7 padding adds a whole second block: 32
 * bytes sealed.
 */
const texts = ['', 'demo1234', 'exactly16letters', '密码 🔒 mit Übergröße, länger als ein Block'];

it.each(texts)('encrypts, hashes and encodes "%s" like the Node.js implementation', async (text) => {
  const key = '1234567890123456';
  // ECB takes no initialization vector, hence null.
  const cipher = createCipheriv('aes-128-ecb', key, null);
  const sealed = cipher.update(text, 'utf8', 'base64') + cipher.final('base64');
  expect(await aesEncrypt(text, key)).toBe(sealed);
  expect(await aesDecrypt(sealed, key)).toBe(text);
  expect(md5(text)).toBe(createHash('md5').update(text).digest('hex'));
  expect(toBase64(text)).toBe(Buffer.from(text).toString('base64'));
  expect(fromBase64(toBase64(text))).toBe(text);
});

it('hashes a password the same way only with the same salt', async () => {
  const hash = await hashPassword('demo1234', 'a');
  expect(await hashPassword('demo1234', 'a')).toBe(hash);
  expect(await hashPassword('demo1234', 'b')).not.toBe(hash);
  expect(await hashPassword('demo1235', 'a')).not.toBe(hash);
});
