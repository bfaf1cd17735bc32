/*
 * Supplies the demo bills of company patrols by handing a recipe to makeBills. The recipe's
 * finding function cycles through three findings, one each for quality, safety and other matters.
 */
import type { Bill } from '../bills/record';
import { makeBills, photo } from './bills/bills';
import { type HazardItem, hazardItems, hazardTypes } from './bills/hazards';

/**
 * The cast hides a missing item from the compiler. If the name no longer matched, reading
 * hazard.type below would fail as soon as the module loads.
 */
const hazard = hazardItems.find((one) => one.name === '配电箱') as HazardItem;

/** The findings for each type of patrol, used in turn. */
const findings: (Partial<Bill> & { description: string })[] = [
  {
    inspectionType: 'qualityInspections',
    description: '梁底保护层不足',
    qualityCheckpointId: 101,
    qualityCheckpointName: '钢筋保护层',
  },
  {
    inspectionType: 'safetyInspections',
    description: '配电箱未上锁',
    addressCode: 'Tellan_Safety_Address_Job',
    addressName: '施工现场',
    lurkingPerilTypeCode: hazardTypes.find((one) => one.name === hazard.type)?.code,
    lurkingPerilTypeName: hazard.type,
    lurkingPerilItems: [hazard],
  },
  {
    inspectionType: 'othersInspections',
    description: '材料堆放占用通道',
    otherCheckItemCode: 'MATERIAL',
    otherCheckItemName: '材料堆放',
  },
];

/** The bills of a company's patrols. There are enough for a second page in each project. */
export const patrols = (startedAt: number): Bill[] =>
  makeBills(startedAt, {
    firstId: 7001,
    prefix: 'GSXJ',
    amounts: [28, 14],
    fates: ['unrectified', 'unreviewed', 'reviewed', 'sentBack', 'overdue', 'reviewed', 'unreviewed'],
    photo: photo('ob-1', '巡检.png'),
    finding: (index) => {
      // The remainder stays within the list: index 4 gives 4 % 3 = 1, the safety finding, at point
      // 5. The new description must follow the spread to replace the original.
      const finding = findings[index % findings.length] as (typeof findings)[number];
      return {
        ...finding,
        description: `${finding.description}，${index + 1}号点位`,
        rectificationDescription: '立即整改并举一反三',
        flawLevel: 'GENERAL',
      };
    },
  });
