import type { Id } from '#/core/ids';
import type { BillFilter } from '#/services/bills';
import type { TaskItem } from '../projectQueues/TaskItem';
import type { BillKind } from './BillStore';

/** Which bills a download is to bring. */
export interface BillCondition {
  /** Days as "2027-01-02"; the bills of the last one are left out. */
  startDate?: string;
  endDate?: string;
  filter?: BillFilter;
  /** Of measurements; the empty text stands for all. */
  qcStates?: readonly string[];
}

/** A download of bills by condition; once it is done it says what the device holds, and why. */
export interface BillJob extends TaskItem, BillCondition {
  projectId: Id;
  type: BillKind;
  title: string;
  subTitle: string;
  /** How the user named the range. */
  timeText: string;
  downloadTime: string;
  /** The chosen states; the empty text stands for all. */
  qcState?: readonly string[];
  typeText?: readonly string[];
  sourceText?: readonly string[];
  /** Bills on the device, of all that fit; null while the user has paused it. */
  progress: number | null;
  total: number;
}
