export * from './api/measurement';
