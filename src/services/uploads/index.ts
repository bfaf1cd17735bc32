export * from './addresses';
export * from './records';
export * from './storageUpload';
export { UploadFilesUtil } from './UploadFilesUtil';
export * from './uploadFiles';
