import { onDrawing, onElement, onIntegration, placed } from '../models/marks';
import { makeBills, photo } from './bills';
import { type Checkpoint, checkpoints } from './checkpoints';

const items = checkpoints.filter((one) => !one.hasContent);
const nameOf = (id: number | null) => checkpoints.find((one) => one.id === id)?.name ?? '';

/** Two of the bills are on the same wall. */
const places = {
  20001: { ...onElement('F1', 'E2'), ...onDrawing('6011', 1320, 1620) },
  20004: onElement('F1', 'E71'),
  20007: onDrawing('6011', 720, 900),
  20010: onElement('F1', 'E71'),
  20013: onElement('F1', 'E14'),
  20019: onIntegration('6501', 'J2'),
};

export const qualityBills = (startedAt: number) => {
  const bills = makeBills(startedAt, {
    firstId: 20_001,
    prefix: 'ZLJC',
    // Enough for many pages in the first project and for a second page in the others.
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
  return placed(bills, places);
};
