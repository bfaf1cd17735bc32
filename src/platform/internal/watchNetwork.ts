import { send } from '#/platform/http';

export interface NetworkState {
  /** Also false while the server does not respond, even if the device reports a connection. */
  isConnected: boolean;
  /** Also false while something else responds in the server's place, such as the login page of a public Wi-Fi. */
  isInternetReachable: boolean;
  /** "unknown" if the device does not report it, as in most browsers. */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other' | 'unknown';
}

type Connection = Pick<NetworkState, 'isConnected' | 'type'>;

/** How long a test result is reused. A failure is reused only briefly, so that the end of an outage is noticed soon. */
const REACHABLE_FOR = 60_000;
const UNREACHABLE_FOR = 5_000;
/** How long callers wait for a test. On a line that is known to be slow, they wait for twice its last response time. */
const TEST_PATIENCE = 5000;
const TEST_TIMEOUT = 60_000;
const JUST_NOW = 1000;

/** Without this header, an iPhone may answer from its cache instead of asking the server. */
const FRESH = { 'If-None-Match': '"none"' };

/** Who responded at the server's address: the server, something else in between, or nothing. */
type Answer = 'server' | 'other' | 'silence';

/** Builds the network functions on top of what the device reports about its connection. */
export const watchNetwork = (device: {
  read: () => Promise<Connection>;
  listen: (changed: () => void) => () => void;
}) => {
  let address = '';
  let lastTest: { until: number; answer: Promise<Answer> } | undefined;
  /** One function for each listener, in order of registration. It calls the listener only if the state is new to it. */
  const stateListeners = new Set<(state: NetworkState) => void>();
  const notifyListeners = (state: NetworkState) => {
    for (const notify of stateListeners) notify(state);
  };

  let lastReceived = Number.NEGATIVE_INFINITY;
  const hasReceivedSince = (time: number) => lastReceived > time;

  /** Result of the latest check. */
  let isReachable = true;

  /** How long the latest test took to get a response. */
  let lastResponseTime = 0;

  const test = (): Promise<Answer> => {
    const start = performance.now();
    return new Promise((answer) => {
      let isLate = false;
      // On a slow line the test may queue behind other responses. Any of them proves that the server is reachable.
      const giveUp = () => answer(hasReceivedSince(start) ? 'server' : 'silence');
      const waiting = setTimeout(
        () => {
          isLate = true;
          giveUp();
        },
        Math.max(TEST_PATIENCE, 2 * lastResponseTime),
      );
      send({ url: address, method: 'GET', headers: FRESH, timeout: TEST_TIMEOUT })
        .then(({ status }) => {
          lastResponseTime = performance.now() - start;
          answer(status === 200 ? 'server' : 'other');
          if (!isLate || status !== 200) return;
          // The response came after the timeout, so the line is slow but works. Listeners have to be notified.
          lastTest = { until: Date.now() + REACHABLE_FOR, answer: Promise.resolve('server') };
          return reportIfFound();
        }, giveUp)
        .finally(() => clearTimeout(waiting));
    });
  };

  const answer = (): Promise<Answer> => {
    if (!address) return Promise.resolve('server');
    if (!lastTest || lastTest.until < Date.now()) {
      const current = { until: Number.POSITIVE_INFINITY, answer: test() };
      lastTest = current;
      current.answer.then((from) => {
        current.until = Date.now() + (from === 'server' ? REACHABLE_FOR : UNREACHABLE_FOR);
      });
    }
    return lastTest.answer;
  };

  const fetchState = async (): Promise<NetworkState> => {
    const connection = await device.read();
    const from = connection.isConnected ? await answer() : 'silence';
    isReachable = from === 'server';
    return { ...connection, isConnected: from !== 'silence', isInternetReachable: isReachable };
  };

  const reportIfFound = async (): Promise<void> => {
    const state = await fetchState();
    if (state.isInternetReachable) notifyListeners(state);
  };

  return {
    fetchState,

    /**
     * Whether the server responds right now. Callers use it after a request without a response, because devices do not
     * notice a dead line. Listeners are notified of a failure first. Any response after `since` is proof enough.
     */
    isServerResponding: async (since = performance.now() - JUST_NOW): Promise<boolean> => {
      if (hasReceivedSince(since)) return true;
      if (lastTest && Number.isFinite(lastTest.until)) lastTest = undefined;
      const state = await fetchState();
      if (!state.isConnected) notifyListeners(state);
      return state.isConnected;
    },

    /** Records that data has just been sent or received. */
    noteTraffic: (): void => {
      lastReceived = performance.now();
    },

    /**
     * Records that a request was answered. If this ends an outage, all listeners are notified before it resolves, so
     * the caller can continue at once. The server is tested again, because a public Wi-Fi may have responded instead.
     */
    noteResponse: async (): Promise<void> => {
      lastReceived = performance.now();
      if (isReachable) return;
      lastTest = undefined;
      await reportIfFound();
    },

    /** Sets the address whose response decides whether the internet is reachable. */
    configureReachability: (url: string): void => {
      address = url;
      lastTest = undefined;
    },

    /**
     * Calls `listener` with every change, and at once if there is no connection now. During an outage the server is
     * tested regularly, because the device does not notice its end. Returns the function that unsubscribes.
     */
    onChange: (listener: (state: NetworkState) => void): (() => void) => {
      let listening = true;
      let waiting: ReturnType<typeof setTimeout> | undefined;
      const waitForServer = ({ isInternetReachable }: NetworkState) => {
        clearTimeout(waiting);
        waiting = undefined;
        if (!listening || isInternetReachable) return;
        const current = setTimeout(async () => {
          const state = await fetchState();
          // The device may have reported a change meanwhile.
          if (waiting !== current) return;
          if (state.isInternetReachable) notifyListeners(state);
          else waitForServer(state);
        }, UNREACHABLE_FOR + 1);
        waiting = current;
      };
      const report = (state: NetworkState) => {
        if (!listening) return;
        listener(state);
        waitForServer(state);
      };
      const reportNews = (state: NetworkState) => {
        if (state.isInternetReachable === Boolean(waiting)) report(state);
      };
      stateListeners.add(reportNews);
      const end = device.listen(() => {
        lastTest = undefined;
        lastResponseTime = 0;
        fetchState().then(report);
      });
      fetchState().then((state) => {
        if (!state.isConnected) report(state);
      });
      return () => {
        listening = false;
        stateListeners.delete(reportNews);
        clearTimeout(waiting);
        end();
      };
    },

    /** Returns the milliseconds until the host responds. Rejects on a timeout. */
    ping: async (host: string, { timeout }: { timeout: number }): Promise<number> => {
      const known = /^(https?:)\/\/([^/:]+)/.exec(address);
      const url = known?.[2] === host ? address : `${known?.[1] ?? 'https:'}//${host}/`;
      const start = performance.now();
      await send({ url, method: 'HEAD', timeout });
      return Math.round(performance.now() - start);
    },
  };
};
