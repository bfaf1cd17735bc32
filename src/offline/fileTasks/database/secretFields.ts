import { decipher, encipher } from '#/platform/cipher';

/** What a task is told by whoever made it; each type of task reads its own members. */
export type ExtData = Record<string, unknown>;

/** What opens a storage or another system. */
const secretFields = ['accessKeyId', 'accessKeySecret', 'securityToken', 'accessToken', 'options'];

const part = (extData: ExtData, wanted: (name: string) => boolean): ExtData =>
  Object.fromEntries(Object.entries(extData).filter(([name]) => wanted(name)));

const isSecret = (name: string) => secretFields.includes(name);

/** For everybody but the task itself: web pages, events, logs. */
export const withoutSecrets = (extData: ExtData): ExtData =>
  part(extData, (name) => !isSecret(name) && name !== 'sealed');

/** For the disk: the secrets are there, but only this device can read them. */
export const sealSecrets = async (extData: ExtData): Promise<ExtData> => {
  const secrets = part(extData, isSecret);
  if (!Object.keys(secrets).length) return extData;
  return { ...withoutSecrets(extData), sealed: await encipher(JSON.stringify(secrets)) };
};

export const openSecrets = async (extData: ExtData): Promise<ExtData> => {
  const { sealed, ...open } = extData;
  return typeof sealed === 'string' ? { ...open, ...JSON.parse(await decipher(sealed)) } : extData;
};
