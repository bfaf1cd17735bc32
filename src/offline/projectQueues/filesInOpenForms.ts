import { FORM } from '#/platform/storage/interruptedForm';
import { recordKeys, recordText } from '#/platform/storage/keptRecord';
import { localIdsIn } from '#/transport/localIds';

/**
 * The ids of files in forms and readings that are not submitted yet, in any project, because forms are also sent while
 * their user is in another one. With `others`, also of files in records whose keys begin like that.
 */
export const filesInOpenForms = async (...others: string[]): Promise<Set<string>> => {
  const owners = [FORM, ...others];
  const keys = (await recordKeys()).filter((key) => owners.some((owner) => key.startsWith(owner)));
  const texts = await Promise.all(keys.map(recordText));
  return new Set(texts.flatMap((text) => localIdsIn(text ?? '')));
};
