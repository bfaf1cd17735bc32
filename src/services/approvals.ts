export * from './api/approvals';
