/*
 * Tells which floors are built and lets a permitted member report one as built. The state comes
 * from joining the list of floors with the latest reports on the main structure. Reporting adds
 * such a report and then reads through the same join, so both routes answer in the same form.
 */
import type { Context } from '../../context';
import { mainStructure, progressFloors } from '../../data/progress';
import { Refusal } from '../../refusal';
import { get, post } from '../../router';
import { keepReport, latestReports } from '../progress';

const path = '/statistic/:projectId/imageProgress';

/** The floors above ground from bottom to top, with whether and since when each is built. */
function floors(context: Context) {
  const reportOn = latestReports(context);
  const segmentId = context.query('segmentId');
  return context
    .ofProject(progressFloors)
    .filter((floor) => floor.level > 0 && (!segmentId || String(floor.segmentId) === segmentId))
    .reverse()
    .map((floor) => {
      // Without a report, the empty object leaves all three undefined, so the floor counts as not
      // completed.
      const { state, finishDate, createTime } = reportOn(floor.floorId, mainStructure.id) ?? {};
      const completed = state === 'FINISHED';
      return { ...floor, completed, createTime: completed ? (finishDate ?? createTime) : undefined };
    });
}

/** Reports a floor as built. If it already was, returns the first report. */
function complete(context: Context) {
  context.mustHold('Tellan_Statistics_Image_Progress', 'ModifyAll');
  const { floorId } = context.body<{ floorId: number; buildingId: number }>('floorId', 'buildingId');
  // A function, because it must run again after the report is kept. IDs are compared as text, so
  // 12 and "12" match.
  const find = () => floors(context).find((one) => String(one.floorId) === String(floorId));
  const floor = find();
  if (!floor) throw new Refusal(404, '楼层不存在或已删除');
  if (floor.completed) return floor;
  const { id, name } = mainStructure;
  const report = { inspectionTypeId: id, inspectionTypeName: name, state: 'FINISHED', finishDate: Date.now() };
  keepReport(context, { ...report, floorId: floor.floorId });
  // Reads again, since the floor found earlier still says that it is not completed.
  return find();
}

export const routes = [get(path, floors), post(`${path}/completed`, complete)];
