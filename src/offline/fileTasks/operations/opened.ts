import { type FileEngine, fileEngine } from '../engine';

/** The store of the present user and project, ready to be asked. */
export const opened = async (): Promise<FileEngine> => {
  const engine = fileEngine();
  await engine.ready();
  return engine;
};
