export * from './api/progress';
