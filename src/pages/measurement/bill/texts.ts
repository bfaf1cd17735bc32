import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { joinWords } from '#/core/punctuation';
import type { MeasurementInfo } from '#/services/measurement';

/** The title of a bill in lists: "1号楼_3层". */
export const titleOf = ({ buildingName, floorName, elementName }: MeasurementInfo): string =>
  `${buildingName ? `${buildingName}_` : ''}${[floorName, elementName].filter(Boolean).join(' ')}`;

/** The measured place, from the building to the room. */
export const areaOf = ({ buildingName, buildingUnitName, floorName, roomName }: MeasurementInfo): string =>
  [buildingName, buildingUnitName, floorName, roomName].filter(Boolean).join('_');

/** The measured place with the type of works. */
export const placeOf = (bill: MeasurementInfo): string => [areaOf(bill), bill.partialName].filter(Boolean).join(' ');

/** The name of an area, counted from 1. */
export const areaName = (index: number): string => joinWords(t('测区'), String(index + 1));

export const dayOf = ({ updateTime }: MeasurementInfo): string => formatUnixtimestamp(updateTime).slice(0, 10);
