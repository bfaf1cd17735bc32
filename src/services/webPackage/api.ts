import { processUrlParams } from '#/core/constants';
import { exists, readFile, writeFile } from '#/platform/storage/files';
import { requestSimple } from '#/transport/request';
import { combinUrl } from '#/transport/rest';

const versionIn = (text: string): string | undefined => (JSON.parse(text) as { version?: string }).version;

/** In milliseconds. After this time the stored version opens, which is faster on a weak network. */
const PATIENCE = 8000;

const download = async (address: string, localPath: string): Promise<string | undefined> => {
  const fresh = processUrlParams(combinUrl(address, [`t=${Date.now()}`]));
  const answer = await requestSimple(fresh, { method: 'GET', forceFetch: true, timeout: PATIENCE }, '');
  if (!answer) throw new Error('no answer');
  const text = await answer.text();
  const version = versionIn(text);
  await writeFile(localPath, text);
  return version;
};

/** The version of a web package, from its version file. Without a network, that of the last file. */
export const getAndUpdateModuleH5PackageVersion = async (
  address: string,
  localPath: string,
): Promise<string | undefined> => {
  try {
    return await download(address, localPath);
  } catch (error) {
    console.error('web package version', error instanceof Error ? error.message : error);
    return (await exists(localPath)) ? versionIn(await readFile(localPath)) : undefined;
  }
};
