export * from './addresses';
export * from './storageUpload';
export { attachmentOf, UploadFilesUtil } from './UploadFilesUtil';
export * from './uploadFiles';
export * from './uploadTypes';
