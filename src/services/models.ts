export * from './api/models';
