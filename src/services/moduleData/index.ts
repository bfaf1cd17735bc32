/** Lists and details of pages without a slice of their own, kept in the shared module data. */
export * from './keys';
export * from './listActions';
export * from './recordActions';
