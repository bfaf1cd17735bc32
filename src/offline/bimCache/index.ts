export { DirManager } from './DirManager';
