/*
 * Checks what the listeners of `on` and `subscribe` receive and in which order, which topics web
 * pages may use, and when `useReload` calls its function. The listeners live in variables of
 * `./events` that the tests share, so each test has to unsubscribe its own.
 */
import { act, renderHook } from '@testing-library/react-native';
import { emit, on, ownTopic, pageTopic, publish, subscribe, useReload } from './events';

const demo = ownTopic<unknown[]>('demo');

describe('an event', () => {
  // Subscribes to the channel first, so that the expected order, emitter before channel, cannot
  // result from the order of subscribing.
  const hear = () => {
    const heard: [string, unknown][] = [];
    const ends = [
      subscribe(demo, (data) => heard.push(['channel', data])),
      on(demo, (...args) => heard.push(['emitter', args])),
    ];
    return { heard, end: () => ends.map((end) => end()) };
  };

  // The last two columns are what `on` and `subscribe` receive: a single argument arrives
  // unwrapped, two or none as a list.
  it.each([
    ['emitted with one argument', () => emit(demo, {}), [{}], {}],
    ['emitted with two arguments', () => emit(demo, 1, 2), [1, 2], [1, 2]],
    ['emitted without arguments', () => emit(demo), [], []],
    ['published', () => publish(demo, 'text'), ['text'], 'text'],
  ])('%s reaches each side once, the emitter first', (_name, send, args, data) => {
    const { heard, end } = hear();
    send();
    end();
    // Nobody listens any more, so this must add nothing to `heard`.
    send();
    expect(heard).toEqual([
      ['emitter', args],
      ['channel', data],
    ]);
  });

  it('reaches the other listeners when one fails, but not those removed meanwhile', () => {
    const log = jest.spyOn(console, 'error').mockImplementation();
    const heard: string[] = [];
    const ends = [
      on(demo, () => {
        // Removes the third listener while `emit` goes through its copy of the set, so only the
        // check before each call can skip it.
        ends[2]?.();
        throw new Error('broken');
      }),
      on(demo, () => heard.push('second')),
      on(demo, () => heard.push('left')),
    ];
    emit(demo);
    for (const end of ends) end();
    expect(heard).toEqual(['second']);
    expect(log).toHaveBeenCalledTimes(1);
    log.mockRestore();
  });
});

// The columns are the page's name for the event, then the topics for receiving and sending.
// `undefined` means not allowed: a page may hear `taskStateUpdate` but not send it.
it.each([
  ['mainRefresh', 'mainRefresh', 'mainRefresh'],
  ['taskStateUpdate', 'taskStateUpdate', undefined],
  ['onPushMessage', undefined, undefined],
  // Names that are not shared events get a prefix, so a page cannot trigger an internal event of the same name.
  ['documentsChanged', 'page documentsChanged', 'page documentsChanged'],
  ['constructor', 'page constructor', 'page constructor'],
])('a web page that uses the name %s receives %s and sends %s', (name, heard, sent) => {
  expect([pageTopic(name, 'receive'), pageTopic(name, 'send')]).toEqual([heard, sent]);
});

it('reloads once for several events in a row, with the latest function, until the page closes', async () => {
  const loaded: string[] = [];
  const page = await renderHook(
    ({ project }: { project: string }) => useReload(['mainRefresh', 'UPDATE_STATE_ALL'], () => loaded.push(project)),
    { initialProps: { project: 'a' } },
  );
  const refresh = () =>
    act(async () => {
      // Both events fall into one `act`, so React handles the two counts together and the effect
      // runs once.
      emit('UPDATE_STATE_ALL');
      emit('mainRefresh', {});
    });
  await refresh();
  await page.rerender({ project: 'b' });
  await refresh();
  await page.unmount();
  await refresh();
  // The new project alone loads nothing, but the next event uses its function; the refresh after
  // unmounting adds no third entry.
  expect(loaded).toEqual(['a', 'b']);
});
