export * from './api/weather';
