export { onePerFolder } from './onePerFolder';
export { type Report, Runner, type Work } from './Runner';
