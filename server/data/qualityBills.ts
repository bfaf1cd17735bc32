/*
 * Supplies makeBills with the settings for quality bills and a function that fills in the finding
 * of each one. Findings take the checkpoints in turn, so the texts repeat once the list is used
 * up.
 */
import { makeBills, photo } from './bills';
import { type Checkpoint, checkpoints } from './checkpoints';

const items = checkpoints.filter((one) => !one.hasContent);
/**
 * Gives an empty name if the id is null or unknown, so the path below is then just a slash.
 */
const nameOf = (id: number | null) => checkpoints.find((one) => one.id === id)?.name ?? '';

export const qualityBills = (startedAt: number) =>
  makeBills(startedAt, {
    firstId: 20_001,
    prefix: 'ZLJC',
    // Enough for many pages on the first project, and for a second one on the others.
    amounts: [360, 14],
    fates: [
      'unrectified',
      'unreviewed',
      'reviewed',
      'sentBack',
      'overdue',
      'reviewed',
      'unrectified',
      'practice',
      'reviewed',
      'unreviewed',
      'acceptance',
      'staged',
    ],
    photo: photo('ob-1', '梁底露筋.png'),
    finding: (index, isPractice, floor) => {
      // Descriptions can hold several texts separated by semicolons, of which the bill takes the
      // first.
      const item = items[index % items.length] as Checkpoint;
      return {
        qualityCheckpointId: item.id,
        qualityCheckpointName: item.name,
        qualityCheckpointFullPath: `${nameOf(item.parentId)}/`,
        description: isPractice ? `${item.name}样板做法，可供推广` : `${floor?.name}${item.description?.split(';')[0]}`,
        rectificationDescription: item.rectificationDescription?.split(';')[0],
        flawLevel: item.flawLevel,
      };
    },
  });
