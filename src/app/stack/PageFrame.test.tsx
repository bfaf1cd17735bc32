/*
 * Renders stacks with makeStackCustom and checks that a page keeps its own project while a message
 * about another one lies above it or loads. Project 2001 is the user's own, and 2002 is the one
 * that is visited. Pages open and close through `storage`, which reaches the stack by the rootNav
 * that `onRef` sets. The order of the tests matters: the first saves the tenant and the project,
 * and the later ones rely on them.
 */
import 'react-native-gesture-handler/jestSetup';
import '#/platform/testing/browserStorage';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { namedPage } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { emit } from '#/platform/events';
import { visitProject } from '#/rights/messages/visitProject';
import { useRecord } from '#/widgets/lists/useRecord';
import { makeStackCustom } from './makeStackCustom';

/**
 * The record is the id of the project that is current during the load, so a load under the wrong
 * project can be seen in the text.
 */
const load = async () => storage.loadProject();
/**
 * Collects the record of each render, because a look at the final screen would miss a wrong record
 * that shows only briefly.
 */
const shown = new Set<string | undefined>();
const ProjectOfRecords = () => {
  const { record } = useRecord({ load, query: storage.loadProject(), reloadOn: ['MY_TO_DO_LIST'] });
  shown.add(record);
  return <Text>{record}</Text>;
};

/**
 * The navigation object of the page that rendered last. It stays set after that page has closed,
 * which the last test needs.
 */
let own: Navigator | undefined;
const PageWithNavigation = ({ navigation }: { navigation: Navigator }) => {
  own = navigation;
  return null;
};

test('a user who returns to a page from a message about another project is in their own project again', async () => {
  const page = () => null;
  storage.screens = { QualityDetailPage: page, MessageDetailPage: page };
  storage.saveLastTenant('101');
  storage.saveLocalConfig({ orgId: '2001', orgType: 'PROJECT' }, '101');
  storage.saveProject('2001', '滨江花园一期');
  const settings = { initialRouteName: 'QualityDetailPage', initialRouteParams: {} };
  const onRef = jest.fn(({ _navigation }) => Object.assign(storage, { rootNav: _navigation }));
  render(makeStackCustom(storage.screens, settings, onRef, 0));
  await waitFor(() => expect(onRef).toHaveBeenCalled());

  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '云溪谷' });
  await act(async () => storage.pushNext(null, 'MessageDetailPage'));
  // The stack is now QualityDetailPage, MessageDetailPage, QualityDetailPage. The first step back
  // must find the message still in 2002, and the second the first page in 2001.
  await act(async () => storage.pushNext(null, 'QualityDetailPage'));
  await act(async () => storage.goBack(null));
  expect([storage.currentRouteName, storage.loadProject()]).toEqual(['MessageDetailPage', '2002']);
  await act(async () => storage.goBack(null));
  expect([storage.currentRouteName, storage.loadProject()]).toEqual(['QualityDetailPage', '2001']);
});

test('a page below a message about another project keeps the records of its own project', async () => {
  storage.screens = { QualityDetailPage: ProjectOfRecords, MessageDetailPage: () => null };
  const settings = { initialRouteName: 'QualityDetailPage', initialRouteParams: {} };
  const onRef = jest.fn(({ _navigation }) => Object.assign(storage, { rootNav: _navigation }));
  render(makeStackCustom(storage.screens, settings, onRef, 1));
  await screen.findByText('2001');
  // Forgets the renders before the record arrived, which may have added undefined.
  shown.clear();

  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '云溪谷' });
  await act(async () => storage.pushNext(null, 'MessageDetailPage'));
  // Requests a reload of the covered page while 2002 is current, the moment at which it could pick
  // up a foreign record.
  await act(async () => emit('MY_TO_DO_LIST'));
  await act(async () => storage.goBack(null));
  expect(storage.loadProject()).toBe('2001');
  // An entry 2002 would mean that the page showed foreign records, and an empty set that it did
  // not render again.
  expect([...shown]).toEqual(['2001']);
});

test('a page keeps its records if a message about another project loads and does not open', async () => {
  storage.screens = { QualityDetailPage: ProjectOfRecords };
  storage.setActionRightsAll('2002', { availableModules: [{ M: { id: 1, code: 'M', name: '' } }] });
  const settings = { initialRouteName: 'QualityDetailPage', initialRouteParams: {} };
  render(makeStackCustom(storage.screens, settings, jest.fn(), 2));
  await screen.findByText('2001');
  shown.clear();

  // Set as soon as visitProject calls `open`. The promise then stays pending, so the event below
  // arrives in the middle of the visit.
  let giveUp: ((isOpen: boolean) => void) | undefined;
  const open = () =>
    new Promise<boolean>((done) => {
      giveUp = done;
    });
  const visit = visitProject(null, '2002', open);
  await waitFor(() => expect(giveUp).toBeDefined());
  await act(async () => emit('MY_TO_DO_LIST'));
  await act(async () => giveUp?.(false));
  expect(await visit).toBe(false);
  expect([...shown]).toEqual(['2001']);
});

test('a page that replaces one below a message about another project belongs to the project of that one', async () => {
  storage.screens = {
    QualityDetailPage: PageWithNavigation,
    MessageDetailPage: () => null,
    SafetyDetailPage: ProjectOfRecords,
  };
  const settings = { initialRouteName: 'QualityDetailPage', initialRouteParams: {} };
  const onRef = jest.fn(({ _navigation }) => Object.assign(storage, { rootNav: _navigation }));
  render(makeStackCustom(storage.screens, settings, onRef, 3));
  await waitFor(() => expect(onRef).toHaveBeenCalled());
  shown.clear();

  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '云溪谷' });
  await act(async () => storage.pushNext(null, 'MessageDetailPage'));
  // `own` belongs to the first page, so the replacement happens below the message and the current
  // route stays the same.
  await act(async () => storage.replaceNext(own, namedPage('SafetyDetailPage')));
  expect(storage.currentRouteName).toBe('MessageDetailPage');
  await act(async () => storage.goBack(null));
  expect([storage.currentRouteName, storage.loadProject()]).toEqual(['SafetyDetailPage', '2001']);
  // A new page may render before its record is there, so undefined is left out. 2002 must not
  // appear, although it was current when the page was replaced.
  expect([...shown].filter(Boolean)).toEqual(['2001']);
  // The first page has closed, so it can no longer be replaced.
  await act(async () => storage.replaceNext(own, namedPage('MessageDetailPage')));
  expect(storage.currentRouteName).toBe('SafetyDetailPage');
});
