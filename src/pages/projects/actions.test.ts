import '#/platform/testing/browserStorage';
import type { Dispatch } from 'redux';
import type { Project } from '#/core/records';
import type { AppState } from '#/core/state';
import * as services from '#/services/projects';
import * as connection from '#/transport/network/connection';
import { fetchData } from './actions';
import { projects } from './reducer';

const upTo = (length: number) => Array.from({ length }, (_, id) => id);

/** A list of projects, and those of the server. `go` loads the next page. */
const open = (count: number) => {
  const all = upTo(count).map((id): Project => ({ id, name: `${id}` }));
  const list = {
    all,
    isOnline: true,
    state: projects(undefined, { type: '' }),
    ids: () => list.state.data.map(({ value }) => Number(value.id)),
    go: () => fetchData(list.state.page, list.state.data, '101', '')(hear, () => ({}) as AppState, undefined),
  };
  const hear: Dispatch = (action) => {
    list.state = projects(list.state, action);
    return action;
  };
  jest.spyOn(connection, 'reachesServer').mockImplementation(() => list.isOnline);
  jest.spyOn(services, 'getProjectsAvailable').mockImplementation(async (page = 0, size = 0) => {
    const length = list.isOnline ? size : 20;
    const content = all.slice(page * length, (page + 1) * length);
    // The device stores only three pages.
    return list.isOnline || page < 3 ? { data: { content, last: (page + 1) * length >= all.length } } : null;
  });
  return list;
};

test('a list of projects that continues offline and then online contains each project once', async () => {
  const list = open(90);
  await list.go();
  list.isOnline = false;
  await list.go();
  expect(list.ids()).toEqual(upTo(40));
  await list.go();
  await list.go();
  expect([list.ids(), list.state.error, list.state.failedPage]).toEqual([upTo(60), expect.anything(), 3]);
  list.isOnline = true;
  await list.go();
  await list.go();
  expect([list.ids(), list.state.error, list.state.hasMore]).toEqual([upTo(90), null, false]);
});

test('a list of projects continues to its end, even if a new project was added at the top', async () => {
  const list = open(80);
  await list.go();
  list.all.unshift({ id: 99, name: '99' });
  await list.go();
  await list.go();
  expect([list.ids(), list.state.hasMore]).toEqual([upTo(80), false]);
});
