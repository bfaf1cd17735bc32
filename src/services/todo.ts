export * from './api/todo';
