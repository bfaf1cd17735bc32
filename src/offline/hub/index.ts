export { cacheProject, isProjectCached } from './cacheProject';
