import type { Context } from '../context';
import { todos } from '../data/todos';
import { toPage } from '../records';
import { get } from '../router';

const ofProject = (context: Context) => context.ofProject(todos);

export const routes = [
  get('/task/:projectId/tasks/processingbyme', (context) => toPage(context, ofProject(context))),
  get('/task/:projectId/tasks/countByConfig', (context) => ({ BK_TODO: ofProject(context).length })),
  get('/badge/:projectId/badges/fetchBadges', (context) => [{ badgeKey: 'BK_TODO', data: ofProject(context).length }]),
];
