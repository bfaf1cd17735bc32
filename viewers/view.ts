import type { Area, Condition, Dot, Markup } from './records';

/** What shows a file. A drawing has no floors to hide, no rooms and no elements. */
export interface FileView {
  showDots: (dots: Dot[]) => void;
  showMarkup: (markup: Markup) => void;
  goHome: () => void;
  dispose: () => void;
  filterByConditions?: (action: string, list?: Condition[]) => void;
  locateToArea?: (area: Area | undefined) => void;
  setElementsColor?: (colour: string, elementIds: readonly string[]) => void;
  /** Lets the user measure distances, or ends that. */
  measure?: (isWanted: boolean) => void;
  readonly isMeasuring?: boolean;
  /** For what the client is to show attributes. */
  readonly chosen?: object;
}
