export * from './named';
/** All constants and formatters as one object, which the request facades spread into themselves. */
export * as AppConstants from './named';
