import '#/platform/testing/browserStorage';
import type { Dispatch } from 'redux';
import type { Project } from '#/core/records';
import type { AppState } from '#/core/state';
import * as services from '#/services/projects';
import * as connection from '#/transport/network/connection';
import { fetchData } from './actions';
import { type ProjectListEntry, projects } from './reducer';

test('a list of projects that continues offline and then online contains each project once', async () => {
  const all = Array.from({ length: 90 }, (_, id): Project => ({ id, name: `${id}` }));
  let isOnline = true;
  jest.spyOn(connection, 'reachesServer').mockImplementation(() => isOnline);
  jest.spyOn(services, 'getProjectsAvailable').mockImplementation(async (page = 0, size = 0) => {
    const length = isOnline ? size : 20;
    const content = all.slice(page * length, (page + 1) * length);
    // The device stores only three pages.
    return isOnline || page < 3 ? { data: { content, last: (page + 1) * length >= all.length } } : null;
  });
  let state = projects(undefined, { type: '' });
  const hear: Dispatch = (action) => {
    state = projects(state, action);
    return action;
  };
  const go = () => fetchData(state.page, state.data, '101', '')(hear, () => ({}) as AppState, undefined);
  const ids = (list: ProjectListEntry[]) => list.map(({ value }) => Number(value.id));
  const upTo = (length: number) => Array.from({ length }, (_, id) => id);
  await go();
  isOnline = false;
  await go();
  expect(ids(state.data)).toEqual(upTo(40));
  await go();
  await go();
  expect([ids(state.data), state.error, state.failedPage]).toEqual([upTo(60), expect.anything(), 3]);
  isOnline = true;
  await go();
  await go();
  expect([ids(state.data), state.error, state.hasMore]).toEqual([upTo(90), null, false]);
});
