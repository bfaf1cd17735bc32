import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { type Checkpoint, type CheckpointOptions, getCheckPoints } from '#/services/quality';
import { requireList } from '#/transport/request';

/** The type of a bill, or its code. */
export type BillType = string | { code: string };

/** Options for loading the catalogue. */
export interface CheckpointConfig extends CheckpointOptions {
  /** Treats top-level entries without a standard as groups. True by default. */
  checkRequirement?: boolean;
}

/** The chosen checkpoint, with the names of its groups, each followed by "/". */
type ChosenCheckpoint = Checkpoint & { fullPath: string };

interface Params {
  selectedCheckPoint?: { id?: Id; name?: string } | null;
  callback?: (chosen: ChosenCheckpoint) => void;
  qualityType?: BillType;
  config?: CheckpointConfig;
}

export interface PickerProps {
  navigation: Navigator;
  route: { params?: Params };
}

export const loadCheckpoints = async (type?: BillType, options?: CheckpointOptions) =>
  requireList(await getCheckPoints(storage.loadProject(), type, options));

interface StandardSource {
  qualityType?: BillType;
  config?: CheckpointConfig;
}

/** Opens the standards for the checks of an item. */
export const openStandards = (navigation: Navigator, item: Checkpoint, source: StandardSource): void =>
  storage.pushNext(navigation, 'QualityStandardsPage', {
    qualityCheckpointId: item.id,
    qualityCheckpointName: item.name,
    requirement: item.requirement ?? undefined,
    ...source,
  });
