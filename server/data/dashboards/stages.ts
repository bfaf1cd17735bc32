/** A building, as the enterprise's dashboards show it. */
interface StageBuilding {
  id: number;
  name: string;
  segmentName: string;
  extData: { ext_buildingBusinessCode: string };
}

export interface StageSegment {
  id: number;
  projectId: number;
  name: string;
  contractorName: string;
  contractorCode: string;
  buildings: StageBuilding[];
}

/** A stage of a project. The dashboards call it a project, too. */
export interface Stage {
  id: number;
  name: string;
  projectName: string;
  /**
   * nodes.ts treats a stage as under construction only if this code ends in Building. For other
   * states it moves the due dates far into the past and finishes the tasks.
   */
  stateCode: string;
  segments: StageSegment[];
}

/**
 * The counts of buildings belong to the contractors by position: [4, 2] means four in the first
 * section and two in the second.
 */
type Seed = [id: number, projectName: string, name: string, state: string, buildings: [number, number]];

const seeds: Seed[] = [
  [2301, '云栖湖', '一期', 'Building', [4, 2]],
  [2302, '云栖湖', '二期', 'Building', [0, 0]],
  [2303, '澄江府', '一期', 'Completion', [3, 1]],
  [2304, '松涛里', '一期', 'Join', [2, 2]],
];

const contractors = [
  { name: '一标段', contractorName: '建工一公司', contractorCode: 'JG1' },
  { name: '二标段', contractorName: '建工二公司', contractorCode: 'JG2' },
];

/**
 * Chosen by building number, so the fourth building of a stage gets SY.
 */
const businessCodes = ['ZZ', 'ZZ', 'ZZ', 'SY'];

export const stages: Stage[] = seeds.map(([id, projectName, name, state, counts], index) => {
  // Leaves ten building ids per stage: the third stage starts at 3121. More than ten buildings
  // would run into the ids of the next stage.
  const first = 3101 + index * 10;
  return {
    id,
    name,
    projectName,
    stateCode: `Tellan_Project_State_${state}`,
    segments: contractors.map((contractor, part) => ({
      ...contractor,
      id: 3201 + index * 10 + part,
      projectId: id,
      buildings: Array.from({ length: counts[part] ?? 0 }, (_, place): StageBuilding => {
        // Numbers run on across the sections. With counts [4, 2], the second section starts at 4,
        // so its first building is 5号楼 with id 3105. Adding just the first count is enough for two
        // sections.
        const number = place + part * counts[0];
        return {
          id: first + number,
          name: `${number + 1}号楼`,
          segmentName: contractor.name,
          extData: { ext_buildingBusinessCode: businessCodes[number % businessCodes.length] ?? 'ZZ' },
        };
      }),
    })),
  };
});

/** All buildings with their stage and section. */
export const stageBuildings = stages.flatMap((stage) =>
  stage.segments.flatMap((segment) => segment.buildings.map((building) => ({ stage, segment, building }))),
);

/** Building standard and size of a building. */
export const standardOf = (buildingId: number) => {
  // Gives 18 to 30 floors in steps of three. Building 3101 gets 18 + 1 * 3 = 21, thus an area of
  // 10,920 above ground, 13,320 in total and 10,560 saleable.
  const floors = 18 + (buildingId % 5) * 3;
  const overgroundArea = floors * 520;
  return {
    assembleRatio: '30%',
    overgroundNumber: floors,
    undergroundNumber: 2,
    unit: 2,
    houseNumber: floors * 8,
    houseType: '三房',
    standardFloorArea: 520,
    overgroundArea,
    undergroundArea: 2400,
    totalArea: overgroundArea + 2400,
    saleableArea: overgroundArea - 360,
    basicTypeName: buildingId % 4 ? '桩基础' : '筏板基础',
  };
};
