/** A clock-in on the site. */
export interface ClockIn {
  id: number;
  projectId: string;
  memberId: string;
  time: number;
  latitude: number;
  longitude: number;
  picture?: { objectId: string };
}

const day = 24 * 3_600_000;

/** 张工 arrives at eight and leaves at five, but not every day. */
export const clockIns = (startedAt: number): ClockIn[] =>
  Array.from({ length: 40 }, (_, index) => index + 1)
    .filter((before) => before % 7 > 1)
    .flatMap((before) =>
      [8, 17].map((hour, index) => ({
        id: before * 10 + index,
        projectId: '2001',
        memberId: '3001',
        time: new Date(startedAt - before * day).setHours(hour, 5 + before, 0, 0),
        latitude: 31.2304,
        longitude: 121.4737,
      })),
    );
