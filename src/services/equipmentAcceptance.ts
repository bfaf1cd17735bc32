export * from './api/equipmentAcceptance';
