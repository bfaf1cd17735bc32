export * from './api/buildings';
