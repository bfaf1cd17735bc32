import type { Context } from '../context';
import { Refusal } from '../refusal';
import { get } from '../router';

/** The released version of a project's drawings and models; the client asks for both when it enters the project. */
const released: Record<string, string> = { drawing: '601', model: '501' };

function lastReleased(context: Context) {
  const versionId = released[context.param('store')];
  if (!versionId) throw new Refusal(404, '未找到对应版本');
  return { versionId };
}

export const routes = [get('/construct-model/:store/:projectId/docs/versions/lastReleased', lastReleased)];
