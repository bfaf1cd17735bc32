/*
 * Supplies makeBills with the settings for safety bills and a function that describes each finding
 * from the hazard items, taken in turn.
 */
import { makeBills, photo } from './bills';
import { type HazardItem, hazardItems, hazardTypes } from './hazards';

/**
 * Entries without a name are left out, because the name goes into the description of good
 * practice.
 */
const items = hazardItems.filter((one) => one.name);

export const safetyBills = (startedAt: number) =>
  makeBills(startedAt, {
    firstId: 30_001,
    prefix: 'AQJC',
    amounts: [48, 12],
    fates: ['unrectified', 'unreviewed', 'reviewed', 'practice', 'sentBack', 'overdue', 'reviewed', 'staged'],
    photo: photo('ob-3', '临边防护.png'),
    finding: (index, isPractice, floor) => {
      const item = items[index % items.length] as HazardItem;
      // The item refers to its type by name, so the code has to be looked up, and stays undefined
      // if no type has that name.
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
