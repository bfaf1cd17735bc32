import { send } from '#/platform/http';

export interface NetworkState {
  /** Also false while the server stays silent: a dead line is no network, whatever the device says of it. */
  isConnected: boolean;
  /** Also false while somebody in between answers in the server's place. */
  isInternetReachable: boolean;
  /** "unknown" where the device does not tell, as most browsers. */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other' | 'unknown';
}

type Connection = Pick<NetworkState, 'isConnected' | 'type'>;

/** How long an answer about reachability holds: not long when it was "no", so that its end is noticed. */
const REACHABLE_FOR = 60_000;
const UNREACHABLE_FOR = 5_000;
/** So long somebody waits for the answer to a test. On a line that is known to be slow he waits twice its usual time. */
const TEST_PATIENCE = 5000;
const TEST_TIMEOUT = 60_000;
const JUST_NOW = 1000;

/** Without this header an iPhone may answer from memory in the server's place. */
const FRESH = { 'If-None-Match': '"none"' };

/** What the server's address answers: itself, somebody else in between, or nobody. */
type Answer = 'server' | 'other' | 'silence';

/** The network functions over what this device can tell about its connection. */
export const watchNetwork = (device: {
  read: () => Promise<Connection>;
  listen: (changed: () => void) => () => void;
}) => {
  let address = '';
  let lastTest: { until: number; answer: Promise<Answer> } | undefined;
  /** By listener, what tells it of a lost or found connection, unless it knows. All hear it in their order. */
  const news = new Set<(state: NetworkState) => void>();
  const spread = (state: NetworkState) => {
    for (const tell of news) tell(state);
  };

  let lastHeard = Number.NEGATIVE_INFINITY;
  const hasHeardSince = (time: number) => lastHeard > time;

  /** What was found when somebody asked last. */
  let isReachable = true;

  /** How long the last answer to a test took. */
  let pace = 0;

  const test = (): Promise<Answer> => {
    const start = performance.now();
    return new Promise((answer) => {
      let isLate = false;
      // On a narrow line the test may wait behind the answers to others.
      const giveUp = () => answer(hasHeardSince(start) ? 'server' : 'silence');
      const waiting = setTimeout(
        () => {
          isLate = true;
          giveUp();
        },
        Math.max(TEST_PATIENCE, 2 * pace),
      );
      send({ url: address, method: 'GET', headers: FRESH, timeout: TEST_TIMEOUT })
        .then(({ status }) => {
          pace = performance.now() - start;
          answer(status === 200 ? 'server' : 'other');
          if (!isLate || status !== 200) return;
          // That is news: there is a line, though a slow one.
          lastTest = { until: Date.now() + REACHABLE_FOR, answer: Promise.resolve('server') };
          return tellIfFound();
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

  const tellIfFound = async (): Promise<void> => {
    const state = await fetchState();
    if (state.isInternetReachable) spread(state);
  };

  return {
    fetchState,

    /**
     * Whether anybody answers at this moment. Who waits in vain for an answer asks this: the device notices no dead line.
     * If nobody does, all listeners have heard it by then. An answer that somebody got `since` then is enough.
     */
    isAnswered: async (since = performance.now() - JUST_NOW): Promise<boolean> => {
      if (hasHeardSince(since)) return true;
      if (lastTest && Number.isFinite(lastTest.until)) lastTest = undefined;
      const state = await fetchState();
      if (!state.isConnected) spread(state);
      return state.isConnected;
    },

    /** Something has just come or gone through. */
    noteSign: (): void => {
      lastHeard = performance.now();
    },

    /**
     * Somebody was just answered. If that ends a time without a network, all listeners have heard of it when this resolves,
     * and he can go on at once. Whoever stands in between also answers, so the server is asked.
     */
    noteAnswer: async (): Promise<void> => {
      lastHeard = performance.now();
      if (isReachable) return;
      lastTest = undefined;
      await tellIfFound();
    },

    /** Names the address whose answer decides whether the internet can be reached. */
    configureReachability: (url: string): void => {
      address = url;
      lastTest = undefined;
    },

    /**
     * Hears every change, and at once when there is no connection now. While there is none the server is asked again and
     * again, since the device itself does not notice when it answers. The result ends it.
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
          // The device may have told of it meanwhile.
          if (waiting !== current) return;
          if (state.isInternetReachable) spread(state);
          else waitForServer(state);
        }, UNREACHABLE_FOR + 1);
        waiting = current;
      };
      const tell = (state: NetworkState) => {
        if (!listening) return;
        listener(state);
        waitForServer(state);
      };
      const tellNews = (state: NetworkState) => {
        if (state.isInternetReachable === Boolean(waiting)) tell(state);
      };
      news.add(tellNews);
      const end = device.listen(() => {
        lastTest = undefined;
        pace = 0;
        fetchState().then(tell);
      });
      fetchState().then((state) => {
        if (!state.isConnected) tell(state);
      });
      return () => {
        listening = false;
        news.delete(tellNews);
        clearTimeout(waiting);
        end();
      };
    },

    /** Milliseconds until the host answers. Rejects when it does not in time. */
    ping: async (host: string, { timeout }: { timeout: number }): Promise<number> => {
      const known = /^(https?:)\/\/([^/:]+)/.exec(address);
      const url = known?.[2] === host ? address : `${known?.[1] ?? 'https:'}//${host}/`;
      const start = performance.now();
      await send({ url, method: 'HEAD', timeout });
      return Math.round(performance.now() - start);
    },
  };
};
