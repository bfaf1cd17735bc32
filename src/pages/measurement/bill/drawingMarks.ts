import { QC_STATE_QUALIFIED, QC_STATE_STAGED, QC_STATE_UNQUALIFIED } from '#/core/constants';
import type { MeasureArea, MeasurementInfo, MeasurementItemRecord } from '#/services/measurement';
import { areaName } from './texts';

export const isMarked = ({ drawingPositionX, drawingPositionY }: MeasureArea): boolean =>
  typeof drawingPositionX === 'number' && typeof drawingPositionY === 'number';

/** The areas of an item that are marked on the bill's drawing. The marks show what passed and what didn't. */
export const marksOf = ({ itemId, itemName = '', measurementRecords: areas = [] }: Partial<MeasurementItemRecord>) =>
  areas.flatMap((area, index) => {
    if (!isMarked(area)) return [];
    const { drawingPositionX, drawingPositionY, isOk } = area;
    const qcState = isOk === true ? QC_STATE_QUALIFIED : isOk === false ? QC_STATE_UNQUALIFIED : QC_STATE_STAGED;
    return [{ id: `${itemName} ${areaName(index)}`, itemId, qcState, drawingPositionX, drawingPositionY }];
  });

/** The items of a bill that were marked on its drawing, without these marks: they say nothing on another one. */
export const withoutMarks = ({ items = [] }: MeasurementInfo): MeasurementItemRecord[] =>
  items
    .filter(({ measurementRecords }) => measurementRecords?.some(isMarked))
    .map(({ measurementRecords, ...item }) => ({
      ...item,
      measurementRecords: measurementRecords?.map(
        ({ drawingPositionX: _x, drawingPositionY: _y, ...area }): MeasureArea => area,
      ),
    }));
