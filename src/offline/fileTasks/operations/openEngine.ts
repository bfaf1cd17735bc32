import { type FileEngine, fileEngine } from '../engine';

/** The store of the current user and project, after it is opened. */
export const openEngine = async (): Promise<FileEngine> => {
  const engine = fileEngine();
  await engine.ready();
  return engine;
};
