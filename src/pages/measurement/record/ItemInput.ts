import type { BillFileRecord } from '#/services/bills';
import type {
  CheckPoint,
  ItemStandard,
  MeasureArea,
  MeasurementInfo,
  MeasurementItemRecord,
  Verdict,
} from '#/services/measurement';
import { localIdPrefix } from '#/transport/localIds';
import { isMarked } from '../bill/drawingMarks';
import type { KeptReadings } from '../bill/keptReadings';
import {
  isMeasured,
  isMissing,
  judgeArea,
  judgeItem,
  judgePoint,
  judgeTypeOf,
  needsDesignValue,
  type Value,
} from '../judging';

interface AreaEntry {
  /** Stays the same when areas before this one are removed. */
  key: string;
  area: MeasureArea;
  /** The client has added this area automatically. It counts only once it has a reading. */
  isOffered?: boolean;
}

export const MOST_AREAS = 99;

/** The bill's drawing, on which areas are marked. */
export type BillDrawing = Pick<MeasurementInfo, 'drawingKdocFileId' | 'drawingName'>;

type AreaMark = Pick<MeasureArea, 'drawingPositionX' | 'drawingPositionY'>;

/** In older bills, an area has readings but no points. */
const withPoints = ({ measureValues, ...area }: MeasureArea): MeasureArea =>
  measureValues ? { ...area, areaRecords: [{ measureValues, isOk: area.isOk }] } : area;

const nothing: CheckPoint = {};

const isBegun = (area: MeasureArea): boolean => Boolean(area.areaRecords?.some(isMeasured)) || isMarked(area);

/** Clears readings that consist only of a sign. */
const withoutSigns = (area: MeasureArea): MeasureArea => ({
  ...area,
  areaRecords: area.areaRecords?.map((point) => ({
    ...point,
    measureValues: point.measureValues?.map((one) => (isMissing(one.value) ? { ...one, value: '' } : one)),
  })),
});

/**
 * The readings of an item while they are entered. A change judges only its own point and area. Views are redrawn only
 * if their own data have changed.
 */
export class ItemInput {
  /** The array is replaced only when areas are added or removed. */
  areas: readonly AreaEntry[];
  designValue: Value;
  files: NonNullable<MeasurementItemRecord['files']>;
  /** The number of points in an area. Points from an earlier standard are included, because they still count. */
  readonly pointCount: number;
  private readonly listeners = new Set<() => void>();
  private lastKey = 0;
  /** Whether all areas were judged by the current standard. */
  private isJudged = false;

  constructor(
    readonly item: ItemStandard,
    { measurementRecords, designValues, files }: KeptReadings,
    readonly drawing: BillDrawing = {},
    /** There are unsaved changes. */
    public isChanged = false,
  ) {
    this.areas = measurementRecords?.length
      ? measurementRecords.map((area) => this.entryOf(withPoints(area)))
      : [this.entryOf({}, true)];
    this.pointCount = Math.max(
      item.checkPointCount ?? 1,
      1,
      ...this.areas.map(({ area }) => area.areaRecords?.length ?? 0),
    );
    this.designValue = designValues?.[0]?.value;
    this.files = files ?? [];
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  areaOf = (key: string): MeasureArea => this.areas.find((one) => one.key === key)?.area ?? nothing;

  pointOf = (key: string, place: number): CheckPoint => this.areaOf(key).areaRecords?.[place] ?? nothing;

  /** Sets a reading. `index` distinguishes the readings of a point that is measured several times. */
  setReading(key: string, place: number, value: Value, index = 0): void {
    const point = this.pointOf(key, place);
    const others = (point.measureValues ?? []).filter((one) => one.index !== index);
    const measureValues = [...others, { index, value }].sort((a, b) => a.index - b.index);
    this.setPoint(key, place, judgePoint({ ...point, measureValues }, this.item, this.designValue));
  }

  /** Sets the user's own verdict on a point. The next reading of the point is judged automatically again. */
  judgeByHand(key: string, place: number, isOk: Verdict): void {
    this.setPoint(key, place, { ...this.pointOf(key, place), isOk, isBurstPoint: false });
  }

  setDesignValue(value: Value): void {
    this.designValue = value;
    for (const entry of this.areas) {
      const points = entry.area.areaRecords?.map((point) => judgePoint(point, this.item, value));
      entry.area = judgeArea({ ...entry.area, areaRecords: points }, this.item, value);
    }
    this.notify();
  }

  /** Sets the number of areas. The first ones keep their readings, and new ones are empty. */
  setAmount(amount: number): void {
    const added = Array.from({ length: Math.max(amount - this.areas.length, 0) }, () => this.entryOf({}));
    this.areas = [...this.areas.slice(0, amount).map((one) => ({ ...one, isOffered: false })), ...added];
    this.notify();
  }

  /**
   * Adds an area after the last one was filled in and returns its key. Undefined if there are too many areas already.
   */
  addOfferedArea(): string | undefined {
    if (this.areas.length >= MOST_AREAS) return undefined;
    const added = this.entryOf({}, true);
    this.areas = [...this.areas, added];
    this.draw();
    return added.key;
  }

  remove(key: string): void {
    this.areas = this.areas.filter((one) => one.key !== key);
    this.notify();
  }

  /** Sets the area's mark on the drawing, or removes it if there is none. */
  setMark(key: string, { drawingPositionX, drawingPositionY }: AreaMark = {}): void {
    this.setArea(key, { ...this.areaOf(key), drawingPositionX, drawingPositionY });
  }

  setFiles(files: ItemInput['files']): void {
    this.files = files;
    this.notify();
  }

  /** Replaces local photos by their uploaded versions, since the device deletes its own files after the upload. */
  replaceUploadedFiles(stored: ItemInput['files'] = []): void {
    const isHere = ({ objectId }: BillFileRecord) => objectId?.startsWith(localIdPrefix);
    const sent = (file: BillFileRecord) =>
      isHere(file) && file.digest ? stored.find((one) => !isHere(one) && one.digest === file.digest) : undefined;
    if (!this.files.some(sent)) return;
    this.files = this.files.map((file) => sent(file) ?? file);
    this.draw();
  }

  /** Call this when the readings are saved or discarded. */
  markUnchanged(): void {
    this.isChanged = false;
    this.draw();
  }

  /** Returns what is missing for judging the readings, or undefined. */
  missingForJudging(): 'standard' | 'design' | undefined {
    if (!judgeTypeOf(this.item)) return 'standard';
    return needsDesignValue(this.item) && isMissing(this.designValue) ? 'design' : undefined;
  }

  toRecord(): Required<KeptReadings> {
    const isUntouched = !this.areas.some(({ area }) => isBegun(area));
    const measurementRecords = this.areas
      .filter(({ area, isOffered }) => !isUntouched && (!isOffered || isBegun(area)))
      .map(({ area }) => withoutSigns(area));
    return {
      measurementRecords,
      isOk: judgeItem(measurementRecords),
      designValues: isMissing(this.designValue) ? [] : [{ value: this.designValue }],
      files: this.files,
    };
  }

  private entryOf(area: MeasureArea, isOffered = false): AreaEntry {
    this.lastKey += 1;
    return { key: String(this.lastKey), area, isOffered };
  }

  private setPoint(key: string, place: number, point: CheckPoint): void {
    if (!this.isJudged) this.judgeAreas();
    const area = this.areaOf(key);
    const length = Math.max(area.areaRecords?.length ?? 0, place + 1);
    const areaRecords = Array.from({ length }, (_, index) =>
      index === place ? point : (area.areaRecords?.[index] ?? nothing),
    );
    this.setArea(key, judgeArea({ ...area, areaRecords }, this.item, this.designValue));
  }

  private judgeAreas(): void {
    this.isJudged = true;
    for (const entry of this.areas) entry.area = judgeArea(entry.area, this.item, this.designValue);
  }

  private setArea(key: string, area: MeasureArea): void {
    const entry = this.areas.find((one) => one.key === key);
    if (entry) entry.area = area;
    this.notify();
  }

  private notify(): void {
    this.isChanged = true;
    this.draw();
  }

  private draw(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
