interface FileSource {
  name: string;
  moduleCode?: string;
}

/** Modules of the client that store files themselves. */
export const appModule = '__App_Offline_File_For_Mobile';
const thumbnailModule = '__App_Thumbnail_For_Mobile';

/** The sources of stored files. The name of a file on disk begins with the code of its source. */
export const OfflineFileSource = {
  h5: { name: 'H5模块离资源' },
  pfo: { name: 'pfo资源' },
  kdoc: { name: 'kdoc资源' },
  app: { name: 'app中的资源', moduleCode: appModule },
  pkg: { name: 'zip资源包' },
  db: { name: 'db资源' },
  data: { name: '数据资源' },
  oss: { name: 'oss资源' },
  obs: { name: 'obs资源' },
  cache: { name: 'cache资源' },
  local: { name: '本地资源' },
  video: { name: '本地video资源' },
  thumbnail: { name: '缩略图资源', moduleCode: thumbnailModule },
  database: { name: '数据库资源' },
  iot: { name: 'iot资源' },
} satisfies Record<string, FileSource>;

type FileSourceCode = keyof typeof OfflineFileSource;

export const isFileSource = (code: string): code is FileSourceCode => Object.hasOwn(OfflineFileSource, code);
