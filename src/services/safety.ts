export * from './api/safety';
