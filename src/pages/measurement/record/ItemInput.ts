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
  /** Stays with the area when those before it are taken away. */
  key: string;
  area: MeasureArea;
  /** The client has added it by itself: it counts only once something is measured there. */
  isOffered?: boolean;
}

export const MOST_AREAS = 99;

/** The drawing of the bill, on which areas are marked. */
export type BillDrawing = Pick<MeasurementInfo, 'drawingKdocFileId' | 'drawingName'>;

type AreaMark = Pick<MeasureArea, 'drawingPositionX' | 'drawingPositionY'>;

/** Older bills keep the readings of an area without points. */
const withPoints = ({ measureValues, ...area }: MeasureArea): MeasureArea =>
  measureValues ? { ...area, areaRecords: [{ measureValues, isOk: area.isOk }] } : area;

const nothing: CheckPoint = {};

const isBegun = (area: MeasureArea): boolean => Boolean(area.areaRecords?.some(isMeasured)) || isMarked(area);

/** A sign that still waits for its number is no reading. */
const withoutSigns = (area: MeasureArea): MeasureArea => ({
  ...area,
  areaRecords: area.areaRecords?.map((point) => ({
    ...point,
    measureValues: point.measureValues?.map((one) => (isMissing(one.value) ? { ...one, value: '' } : one)),
  })),
});

/**
 * The readings of one item while they are typed. A change judges its own point and area and tells the views, each of
 * which draws again only if what it shows has become another.
 */
export class ItemInput {
  /** Another list only when areas come or go. */
  areas: readonly AreaEntry[];
  designValue: Value;
  files: NonNullable<MeasurementItemRecord['files']>;
  /** How many points an area offers. Those that an earlier standard asked for stay in sight: they count as well. */
  readonly pointCount: number;
  private readonly listeners = new Set<() => void>();
  private lastKey = 0;
  /** All areas have their verdict by the standard as it is now. */
  private isJudged = false;

  constructor(
    readonly item: ItemStandard,
    { measurementRecords, designValues, files }: KeptReadings,
    readonly drawing: BillDrawing = {},
    /** There is something to save. */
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

  /** Takes a reading; a point that is measured several times has a place for each. */
  read(key: string, place: number, value: Value, index = 0): void {
    const point = this.pointOf(key, place);
    const others = (point.measureValues ?? []).filter((one) => one.index !== index);
    const measureValues = [...others, { index, value }].sort((a, b) => a.index - b.index);
    this.setPoint(key, place, judgePoint({ ...point, measureValues }, this.item, this.designValue));
  }

  /** Gives a point the verdict that the user has settled; its next reading is judged again. */
  judgeByHand(key: string, place: number, isOk: Verdict): void {
    this.setPoint(key, place, { ...this.pointOf(key, place), isOk, isBurstPoint: false });
  }

  setDesignValue(value: Value): void {
    this.designValue = value;
    for (const entry of this.areas) {
      const points = entry.area.areaRecords?.map((point) => judgePoint(point, this.item, value));
      entry.area = judgeArea({ ...entry.area, areaRecords: points }, this.item, value);
    }
    this.tell();
  }

  /** Keeps the first areas with their readings, and adds empty ones. */
  setAmount(amount: number): void {
    const added = Array.from({ length: Math.max(amount - this.areas.length, 0) }, () => this.entryOf({}));
    this.areas = [...this.areas.slice(0, amount).map((one) => ({ ...one, isOffered: false })), ...added];
    this.tell();
  }

  /** Adds an area for whoever has filled in the last one, and names it; not beyond the most that there can be. */
  offerArea(): string | undefined {
    if (this.areas.length >= MOST_AREAS) return undefined;
    const added = this.entryOf({}, true);
    this.areas = [...this.areas, added];
    this.draw();
    return added.key;
  }

  remove(key: string): void {
    this.areas = this.areas.filter((one) => one.key !== key);
    this.tell();
  }

  /** Without a mark the area has none any more. */
  mark(key: string, { drawingPositionX, drawingPositionY }: AreaMark = {}): void {
    this.setArea(key, { ...this.areaOf(key), drawingPositionX, drawingPositionY });
  }

  setFiles(files: ItemInput['files']): void {
    this.files = files;
    this.tell();
  }

  /** Photos that the server has by now go by their names there, since the device drops its own. */
  takeStored(stored: ItemInput['files'] = []): void {
    const isHere = ({ objectId }: BillFileRecord) => objectId?.startsWith(localIdPrefix);
    const sent = (file: BillFileRecord) =>
      isHere(file) && file.digest ? stored.find((one) => !isHere(one) && one.digest === file.digest) : undefined;
    if (!this.files.some(sent)) return;
    this.files = this.files.map((file) => sent(file) ?? file);
    this.draw();
  }

  /** Nothing is left to save. */
  settle(): void {
    this.isChanged = false;
    this.draw();
  }

  /** Why the readings cannot be judged, or nothing. */
  problem(): 'standard' | 'design' | undefined {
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
    this.tell();
  }

  private tell(): void {
    this.isChanged = true;
    this.draw();
  }

  private draw(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
