/*
 * Runs the network watcher against a real local HTTP server and a simulated device. The server
 * answers with the status named in the request's path, and port 1 stands for a server that gives
 * no answer. Tests let the line fail or recover by configuring another address on the same
 * watcher, then compare what the listeners heard.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { watchNetwork } from './internal/watchNetwork';
import './testing/browserStorage';

let server: Server;
let base: string;

/** Delayed responses of "/late", which the tests send themselves. */
const late: (() => void)[] = [];

beforeAll((done) => {
  server = createServer((request, response) => {
    if (request.url === '/late') late.push(() => response.writeHead(200).end());
    else response.writeHead(Number(request.url?.slice(1))).end();
  }).listen(0, () => {
    // The system chooses a free port, which is known only once the server listens.
    base = `http://localhost:${(server.address() as AddressInfo).port}`;
    done();
  });
});
afterAll((done) => {
  // `close` calls back only after open connections have ended, so they are cut first.
  server.closeAllConnections();
  server.close(done);
});

const phone = () => {
  // `changed` does nothing until the watcher calls `listen`, which puts the real callback here.
  // Tests edit the other fields before they call it, because `read` looks at them anew each time.
  const device = { isConnected: true, type: 'wifi' as 'wifi' | 'none', changed: () => undefined as unknown };
  const network = watchNetwork({
    read: async () => ({ isConnected: device.isConnected, type: device.type }),
    listen: (changed) => {
      device.changed = changed;
      return () => undefined;
    },
  });
  return { device, network };
};

// Any HTTP status proves that there is a line, but of these only 200 proves that the server is
// reachable: 502 gives `[true, false]`.
it.each([
  ['200', () => `${base}/200`, [true, true]],
  ['204', () => `${base}/204`, [true, false]],
  ['502', () => `${base}/502`, [true, false]],
  ['no answer', () => 'http://localhost:1/', [false, false]],
])('%s from the server counts as connected and reachable: %j', async (_name, url, [isConnected, isReachable]) => {
  const { network } = phone();
  network.configureReachability(url());
  // `type` comes from the device, so it stays 'wifi' even where `isConnected` is false.
  expect(await network.fetchState()).toEqual({ isConnected, type: 'wifi', isInternetReachable: isReachable });
});

it('reports a dead line that the device has not noticed once, before `isServerResponding` resolves', async () => {
  const { network } = phone();
  const heard: boolean[] = [];
  const end = network.onChange(({ isConnected }) => heard.push(isConnected));
  network.configureReachability(`${base}/200`);
  expect([await network.isServerResponding(), heard]).toEqual([true, []]);
  network.configureReachability('http://localhost:1/');
  // Nothing is awaited between the answer and the look at `heard`, so a listener notified any
  // later would fail the test.
  expect([await network.isServerResponding(), heard]).toEqual([false, [false]]);
  expect([await network.isServerResponding(), heard]).toEqual([false, [false]]);
  // Any other received data is proof enough.
  network.noteTraffic();
  // The configured address still gives no answer, so `true` can come only from the noted traffic.
  expect(await network.isServerResponding()).toBe(true);
  // But not for a request that started later and failed.
  expect(await network.isServerResponding(performance.now())).toBe(false);
  end();
});

it('notifies the listeners before a successful request continues, but not for the login page of a public Wi-Fi', async () => {
  const { network } = phone();
  const heard: boolean[] = [];
  const end = network.onChange(({ isInternetReachable }) => heard.push(isInternetReachable));
  network.configureReachability('http://localhost:1/');
  // Causes the first report, `false`. The 204 below leaves that state as it is, so nothing is
  // added before the 200.
  await network.isServerResponding();
  network.configureReachability(`${base}/204`);
  await network.noteResponse();
  expect(heard).toEqual([false]);
  network.configureReachability(`${base}/200`);
  await network.noteResponse();
  expect(heard).toEqual([false, true]);
  end();
});

it('reports when the server responds again, and nothing until then', async () => {
  // The sockets are real and need these three functions to keep running. Only the waiting times
  // are moved by hand.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  const { device, network } = phone();
  network.configureReachability(`${base}/502`);
  const heard: boolean[] = [];
  const told = new Promise<void>((done) => {
    const end = network.onChange(({ isInternetReachable }) => {
      heard.push(isInternetReachable);
      if (!isInternetReachable) {
        network.configureReachability(`${base}/200`);
        // The jump waits for a real `setImmediate`, so that it also moves a timer set just after
        // this callback returns.
        setImmediate(() => jest.advanceTimersByTime(6000));
      } else {
        end();
        done();
      }
    });
  });
  // The device itself has not changed; the 502 alone leads to the first `false`.
  device.changed();
  await told;
  jest.useRealTimers();
  expect(heard).toEqual([false, true]);
});

it('treats a line that responds after ten seconds as slow, and waits longer from then on', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  const { network } = phone();
  network.configureReachability(`${base}/late`);
  const heard: boolean[] = [];
  const end = network.onChange(({ isConnected }) => heard.push(isConnected));
  const arrived = async (count: number) => {
    // Waits in real turns of the event loop, since faked timers do not advance by themselves.
    while (late.length < count) await new Promise(setImmediate);
  };
  const news = async (count: number) => {
    while (heard.length < count) await new Promise(setImmediate);
  };
  await arrived(1);
  // After 5 seconds without a response the line is reported as lost. The 200 sent at 10 seconds is
  // still accepted and turns the report back to `true`.
  jest.advanceTimersByTime(5000);
  await news(1);
  jest.advanceTimersByTime(5000);
  late[0]?.();
  await news(2);
  expect(heard).toEqual([false, true]);

  // Counts from here, because `late` may already hold more than the first request.
  const asked = late.length;
  const answered = network.isServerResponding();
  await arrived(asked + 1);
  // The first request was reported as lost after 5 seconds. Now 9 seconds pass without harm,
  // because the watcher has seen a response take 10.
  jest.advanceTimersByTime(9000);
  late.at(-1)?.();
  expect(await answered).toBe(true);
  end();
  jest.useRealTimers();
});

it('notifies all listeners at the same time when the server responds again, in order of registration', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  const { network } = phone();
  network.configureReachability('http://localhost:1/');
  const heard: string[] = [];
  const hear = (name: string) =>
    new Promise<() => void>((lost) => {
      // `end` is read inside its own callback, which works only if `onChange` never calls back
      // before it returns.
      const end = network.onChange(({ isInternetReachable }) => {
        if (isInternetReachable) heard.push(name);
        else lost(end);
      });
    });
  const ends = [await hear('early')];
  jest.advanceTimersByTime(3000);
  // This listener started at another time, so its own test would run at another time.
  ends.push(await hear('late'));
  network.configureReachability(`${base}/200`);
  // The clock has now moved 5.5 seconds since 'early' heard of the loss, but only 2.5 since 'late'
  // did.
  jest.advanceTimersByTime(2500);
  jest.useRealTimers();
  // Waits for the first report only. If 'late' were not notified together with 'early', the
  // comparison would find one name.
  while (!heard.length) await new Promise((done) => setTimeout(done, 5));
  expect(heard).toEqual(['early', 'late']);
  for (const end of ends) end();
});

it('reports a missing connection at once, and every change', async () => {
  const { device, network } = phone();
  Object.assign(device, { isConnected: false, type: 'none' });
  const heard: boolean[] = [];
  const end = network.onChange((state) => heard.push(state.isConnected));
  const settled = () => new Promise((resolve) => setTimeout(resolve, 5));
  // The first `false` has to arrive without any call of `changed`.
  await settled();
  Object.assign(device, { isConnected: true, type: 'wifi' });
  device.changed();
  await settled();
  end();
  device.changed();
  await settled();
  expect(heard).toEqual([false, true]);
});
