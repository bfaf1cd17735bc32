import { formKey } from '#/platform/storage/interruptedForm';
import { recordKeys, recordText } from '#/platform/storage/keptRecord';
import { localIdsIn } from '#/transport/localIds';

/**
 * The ids of files in forms and readings that the user has not submitted yet. With `others`, also of files in records
 * whose keys begin like that.
 */
export const filesInOpenForms = async (...others: string[]): Promise<Set<string>> => {
  const owners = [formKey.current(), ...others];
  const keys = (await recordKeys()).filter((key) => owners.some((owner) => key.startsWith(owner)));
  const texts = await Promise.all(keys.map(recordText));
  return new Set(texts.flatMap((text) => localIdsIn(text ?? '')));
};
