export { onePerFolder } from './onePerFolder';
export { type Place, type Report, Runner, type Work } from './Runner';
