export * from './api/outsideInspection';
