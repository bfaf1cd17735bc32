import type { Id } from '#/core/ids';
import type { BillFilter } from '#/services/bills';
import type { TaskItem } from '../../projectQueues/TaskItem';
import type { BillKind } from './BillStore';

/** The condition for the bills of a download. */
export interface BillCondition {
  /** Days such as "2027-01-02". The last one is excluded. */
  startDate?: string;
  endDate?: string;
  filter?: BillFilter;
  /** Only for measurements. An empty text means all. */
  qcStates?: readonly string[];
}

/** A download of bills by a condition. After it has finished, it shows what is on the device and why. */
export interface BillJob extends TaskItem, BillCondition {
  projectId: Id;
  type: BillKind;
  title: string;
  subTitle: string;
  /** The range, as the user has selected it. */
  timeText: string;
  downloadTime: string;
  /** The selected states. An empty text means all. */
  qcState?: readonly string[];
  typeText?: readonly string[];
  sourceText?: readonly string[];
  /** The number of downloaded bills out of `total`, or null while the user has paused the download. */
  progress: number | null;
  total: number;
}
