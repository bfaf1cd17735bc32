export * from './forgot';
export * from './loginIn';
