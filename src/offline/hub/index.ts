export { cacheProject } from './cacheProject';
