export { onePerFolder } from './onePerFolder';
export { type Place, type Report, Runner } from './Runner';
