export * from './api/watermark';
