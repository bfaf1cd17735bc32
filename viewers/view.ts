import type { Area, Condition, Dot, Markup } from './viewerRecords';

/** Displays a file. Drawings have no floors to hide, no rooms and no elements, so some functions are optional. */
export interface FileView {
  showDots: (dots: Dot[]) => void;
  showMarkup: (markup: Markup) => void;
  goHome: () => void;
  dispose: () => void;
  filterByConditions?: (action: string, list?: Condition[]) => void;
  locateToArea?: (area: Area | undefined) => void;
  setElementsColor?: (colour: string, elementIds: readonly string[]) => void;
  /** Starts or ends measuring distances. */
  measure?: (isWanted: boolean) => void;
  readonly isMeasuring?: boolean;
  /** The object whose attributes the client has to show. */
  readonly chosen?: object;
}
