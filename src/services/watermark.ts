export { watermarkContentSetting, watermarkSetting } from './api/watermark';
