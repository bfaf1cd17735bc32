import { TokenRefused } from './failures';
import type { Manifest } from './records';

/** A file of a view, beside its manifest. */
export async function loadFile(folder: URL, name: string): Promise<Response> {
  const response = await fetch(new URL(name, folder));
  if (response.status === 401 || response.status === 403) throw new TokenRefused();
  if (!response.ok) throw new Error(`${name}: ${response.status}`);
  return response;
}

/** A package has everything beside this page; a server hands it out by the token. */
export const folderOf = (token: string | undefined, isOffline: boolean): URL =>
  isOffline ? new URL('./', location.href) : new URL(`../../viewing/${token}/`, location.href);

export const loadManifest = async (folder: URL): Promise<Manifest> => (await loadFile(folder, 'manifest.json')).json();
