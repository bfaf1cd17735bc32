/** Lists and details of pages without a slice of their own, kept in the shared module data. */
export { initData, updateModuleData, updateModuleDataError, updateModuleDataLoading } from '#/core/state';
export * from './keys';
export * from './listActions';
export * from './recordActions';
