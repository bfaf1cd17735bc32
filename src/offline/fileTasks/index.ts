export { fileEngine } from './engine';
export { OfflineManager2 } from './OfflineManager2';
export type { AppFile } from './operations/appFiles';
export type { StoredFile } from './operations/files';
export { LocalStaticServer } from './store/LocalStaticServer';
export { fetchedFolder, OfflineFileStore } from './store/OfflineFileStore';
export { allowPath, checkAddress, openPath } from './store/openPath';
export { parseExtData } from './tasks/OfflineFileTask';
