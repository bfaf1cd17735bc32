export * from './api/people';
