import { onDrawing, onElement, placed } from '../models/marks';
import { makeBills, photo } from './bills';
import { type HazardItem, hazardItems, hazardTypes } from './hazards';

const items = hazardItems.filter((one) => one.name);

const places = {
  30001: { ...onElement('F1', 'E3'), ...onDrawing('6011', 1920, 1620) },
  30010: onElement('F1', 'E72'),
};

export const safetyBills = (startedAt: number) => {
  const bills = makeBills(startedAt, {
    firstId: 30_001,
    prefix: 'AQJC',
    amounts: [48, 12],
    fates: ['unrectified', 'unreviewed', 'reviewed', 'practice', 'sentBack', 'overdue', 'reviewed', 'staged'],
    photo: photo('ob-3', '临边防护.png'),
    finding: (index, isPractice, floor) => {
      const item = items[index % items.length] as HazardItem;
      return {
        addressCode: 'Tellan_Safety_Address_Job',
        addressName: '施工现场',
        lurkingPerilTypeCode: hazardTypes.find((one) => one.name === item.type)?.code,
        lurkingPerilTypeName: item.type,
        lurkingPerilItems: [item],
        description: isPractice ? `${item.name}样板做法，可供推广` : `${floor?.name}${item.description?.split(';')[0]}`,
        rectificationDescription: item.rectificationDescription,
        flawLevel: item.flawLevel,
      };
    },
  });
  return placed(bills, places);
};
