/*
 * Checks that a `PageView` passes topic data to its page as a script, unless a global hook returns
 * something truthy.
 */
import { PageView } from './PageView';

test('a hook of the embedding program can take over data that a page would receive', () => {
  const run = jest.fn();
  const view = new PageView({ run, reload: jest.fn(), goBack: () => false }, 'https://own.example', 'p1');
  view.enablePubSub({ topic: 'demo', callbackName: 'onEvent' });
  view.pubSubData({ topic: 'demo', text: 'first' });
  expect(run).toHaveBeenCalledTimes(1);

  const take = jest.fn(() => true);
  Object.assign(globalThis, { onCustomApiPubSub: take });
  view.pubSubData({ topic: 'demo', text: 'second' });
  Reflect.deleteProperty(globalThis, 'onCustomApiPubSub');
  // The hook gets the data without `topic`, which `pubSubData` splits off.
  expect(take).toHaveBeenCalledWith('demo', { text: 'second' }, view);
  expect(run).toHaveBeenCalledTimes(1);
});
