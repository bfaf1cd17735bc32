import type { Context } from '../context';
import { acceptances } from '../data/acceptances';
import { toPage } from '../records';
import { get } from '../router';

function search(context: Context) {
  const words = context.query('keywords');
  const found = context.state.of(acceptances).filter(({ projectId, facilityName, code }) => {
    const texts = [facilityName, code];
    return projectId === context.param('projectId') && texts.some((text) => text.includes(words));
  });
  return toPage(context, found);
}

export const routes = [get('/quality/:projectId/facilityAcceptance/fuzzyMatchResults', search)];
