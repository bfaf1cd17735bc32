import { buildings, segments } from './buildings';

/** Whether a floor stands, and since when. */
interface FloorProgress {
  projectId: string;
  floorId: number;
  floorName: string;
  buildingId: number;
  buildingName: string;
  segmentId: number;
  segmentName: string;
  completed: boolean;
  createTime?: number;
}

const week = 7 * 86_400_000;

/** All floors of the buildings above ground, and how many of them stand, as in their progress by stages. */
const heights: [total: number, standing: number][] = [
  [27, 18],
  [18, 18],
  [57, 31],
];

export const imageProgress = (startedAt: number): FloorProgress[] => {
  const known = segments(startedAt);
  return buildings(startedAt).flatMap((building) => {
    const [total, standing] = heights[Number(building.code) - 1] ?? [0, 0];
    return Array.from({ length: total }, (_, index): FloorProgress => {
      const completed = index < standing;
      return {
        projectId: building.projectId,
        floorId: building.id * 100 + index + 1,
        floorName: `${index + 1}层`,
        buildingId: building.id,
        buildingName: building.name,
        segmentId: building.segmentId,
        segmentName: known.find(({ id }) => id === building.segmentId)?.name ?? '',
        completed,
        ...(completed && { createTime: startedAt - (standing - index) * week }),
      };
    });
  });
};
