export * from './addresses';
export * from './records';
export * from './storageUpload';
export { attachmentOf, UploadFilesUtil } from './UploadFilesUtil';
export * from './uploadFiles';
