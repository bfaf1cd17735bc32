import type { Context } from '../../context';
import { imageProgress } from '../../data/imageProgress';
import { Refusal } from '../../refusal';
import { get, post } from '../../router';

const path = '/statistic/:projectId/imageProgress';

const floors = (context: Context) => {
  const segmentId = context.query('segmentId');
  return context.ofProject(imageProgress).filter((one) => !segmentId || String(one.segmentId) === segmentId);
};

/** Whoever reports a floor again hears since when it stands. */
function complete(context: Context) {
  context.mustHold('Tellan_Statistics_Image_Progress', 'ModifyAll');
  const { floorId } = context.body<{ floorId: number; buildingId: number }>('floorId', 'buildingId');
  const floor = floors(context).find((one) => String(one.floorId) === String(floorId));
  if (!floor) throw new Refusal(404, '楼层不存在或已删除');
  if (!floor.completed) Object.assign(floor, { completed: true, createTime: Date.now() });
  return floor;
}

export const routes = [get(path, floors), post(`${path}/completed`, complete)];
