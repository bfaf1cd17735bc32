import { decipher, encipher } from '#/platform/cipher';

/** The options of a task. Each type of task reads its own fields. */
export type ExtData = Record<string, unknown>;

/** The credentials of a storage or of another system. */
const secretFields = ['accessKeyId', 'accessKeySecret', 'securityToken', 'accessToken', 'options'];

const part = (extData: ExtData, wanted: (name: string) => boolean): ExtData =>
  Object.fromEntries(Object.entries(extData).filter(([name]) => wanted(name)));

const isSecret = (name: string) => secretFields.includes(name);

/** For everything except the task itself: web pages, events and logs. */
export const withoutSecrets = (extData: ExtData): ExtData =>
  part(extData, (name) => !isSecret(name) && name !== 'sealed');

/** For the disk. Only this device can read the secrets there. */
export const sealSecrets = async (extData: ExtData): Promise<ExtData> => {
  const secrets = part(extData, isSecret);
  if (!Object.keys(secrets).length) return extData;
  return { ...withoutSecrets(extData), sealed: await encipher(JSON.stringify(secrets)) };
};

export const openSecrets = async (extData: ExtData): Promise<ExtData> => {
  const { sealed, ...open } = extData;
  return typeof sealed === 'string' ? { ...open, ...JSON.parse(await decipher(sealed)) } : extData;
};
