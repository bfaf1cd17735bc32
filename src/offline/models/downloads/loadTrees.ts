import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import * as models from '#/services/models';
import type { ModelTrees } from '../ModelTreeManager';

const tries = 3;

/**
 * Resolves to undefined if a list cannot be loaded, and the others still load. An empty list would look like the
 * server's answer.
 */
const listOf = async <T, Entry>(
  ask: () => Promise<T | undefined>,
  read: (data: T) => Entry[] | undefined,
): Promise<Entry[] | undefined> => {
  let failure: unknown;
  for (let attempt = 0; attempt < tries; attempt++) {
    try {
      const data = await ask();
      return (data && read(data)) ?? [];
    } catch (error) {
      failure = error;
    }
  }
  logError('a tree of a model', failure);
  return undefined;
};

/** Loads the lists in the panel of a model from the server. */
export const loadTrees = async (containerId: Id, fileId: Id, versionIndex: Id): Promise<ModelTrees> => {
  const file = [containerId, fileId, versionIndex, { forceFetch: true }] as const;
  const [treeFloorList, treeBuildList, floorList, drawingList] = await Promise.all([
    listOf(
      () => models.getDocModelTreeFloor(...file),
      ({ items }) => items,
    ),
    listOf(
      () => models.getDocModelTreeBuild(...file),
      ({ items }) => items,
    ),
    listOf(
      () => models.getDocModelFloors(...file),
      (floors) => floors,
    ),
    listOf(
      () => models.getDocModelDrawings(...file),
      (drawings) => drawings,
    ),
  ]);
  return { treeFloorList, treeBuildList, floorList, drawingList };
};
