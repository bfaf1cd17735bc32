import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { type Checkpoint, type CheckpointOptions, getCheckPoints } from '#/services/quality';
import { requireList } from '#/transport/request';

/** The kind of a bill, or its code. */
export type BillType = string | { code: string };

/** How the catalogue is loaded. */
export interface CheckpointConfig extends CheckpointOptions {
  /** Entries at the top without a standard only hold others; true unless it says otherwise. */
  checkRequirement?: boolean;
}

/** What a form is about, with the names above it, each followed by "/". */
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

/** Shows what the checks of an item follow. */
export const openStandards = (navigation: Navigator, item: Checkpoint, source: StandardSource): void =>
  storage.pushNext(navigation, 'QualityStandardsPage', {
    qualityCheckpointId: item.id,
    qualityCheckpointName: item.name,
    requirement: item.requirement ?? undefined,
    ...source,
  });
