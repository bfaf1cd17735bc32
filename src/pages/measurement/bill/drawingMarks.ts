import { QC_STATE_QUALIFIED, QC_STATE_STAGED, QC_STATE_UNQUALIFIED } from '#/core/constants';
import type { MeasureArea, MeasurementInfo, MeasurementItemRecord } from '#/services/measurement';
import { areaName } from './texts';

export const isMarked = ({ drawingPositionX, drawingPositionY }: MeasureArea): boolean =>
  typeof drawingPositionX === 'number' && typeof drawingPositionY === 'number';

/** The marks of an item's areas on the bill's drawing. Their state shows which areas have passed. */
export const marksOf = ({ itemId, itemName = '', measurementRecords: areas = [] }: Partial<MeasurementItemRecord>) =>
  areas.flatMap((area, index) => {
    if (!isMarked(area)) return [];
    const { drawingPositionX, drawingPositionY, isOk } = area;
    const qcState = isOk === true ? QC_STATE_QUALIFIED : isOk === false ? QC_STATE_UNQUALIFIED : QC_STATE_STAGED;
    return [{ id: `${itemName} ${areaName(index)}`, itemId, qcState, drawingPositionX, drawingPositionY }];
  });

/** The marked items of a bill without their marks, which don't apply to another drawing. */
export const withoutMarks = ({ items = [] }: MeasurementInfo): MeasurementItemRecord[] =>
  items
    .filter(({ measurementRecords }) => measurementRecords?.some(isMarked))
    .map(({ measurementRecords, ...item }) => ({
      ...item,
      measurementRecords: measurementRecords?.map(
        ({ drawingPositionX: _x, drawingPositionY: _y, ...area }): MeasureArea => area,
      ),
    }));
