import { send } from '#/platform/http';

export interface NetworkState {
  isConnected: boolean;
  isInternetReachable: boolean;
  /** "unknown" where the device does not tell, as most browsers. */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other' | 'unknown';
}

type Connection = Pick<NetworkState, 'isConnected' | 'type'>;

/** How long an answer about reachability holds: not long when it was "no", so that its end is noticed. */
const REACHABLE_FOR = 60_000;
const UNREACHABLE_FOR = 5_000;
const TEST_TIMEOUT = 10_000;

/** The network functions over what this device can tell about its connection. */
export const watchNetwork = (device: {
  read: () => Promise<Connection>;
  listen: (changed: () => void) => () => void;
}) => {
  let address = '';
  let lastTest: { until: number; reachable: Promise<boolean> } | undefined;

  /** A status other than 200 comes from somebody in between; no answer or no status says nothing against the server. */
  const test = async (): Promise<boolean> => {
    const status = await send({ url: address, method: 'GET', timeout: TEST_TIMEOUT }).then(
      (answer) => answer.status,
      () => 0,
    );
    return status === 0 || status === 200;
  };

  const isReachable = (): Promise<boolean> => {
    if (!address) return Promise.resolve(true);
    if (!lastTest || lastTest.until < Date.now()) {
      const current = { until: Date.now() + REACHABLE_FOR, reachable: test() };
      lastTest = current;
      current.reachable.then((reachable) => {
        if (!reachable) current.until = Date.now() + UNREACHABLE_FOR;
      });
    }
    return lastTest.reachable;
  };

  const fetchState = async (): Promise<NetworkState> => {
    const connection = await device.read();
    return { ...connection, isInternetReachable: connection.isConnected && (await isReachable()) };
  };

  return {
    fetchState,

    /** Names the address whose answer decides whether the internet can be reached. */
    configureReachability: (url: string): void => {
      address = url;
      lastTest = undefined;
    },

    /**
     * Hears every change, and at once when there is no connection now; the device itself does not notice when a server
     * answers again. The result ends it.
     */
    onChange: (listener: (state: NetworkState) => void): (() => void) => {
      let listening = true;
      let waiting: ReturnType<typeof setTimeout> | undefined;
      const waitForServer = ({ isConnected, isInternetReachable }: NetworkState) => {
        clearTimeout(waiting);
        if (!listening || !isConnected || isInternetReachable) return;
        waiting = setTimeout(async () => {
          const state = await fetchState();
          if (state.isInternetReachable) tell(state);
          else waitForServer(state);
        }, UNREACHABLE_FOR + 1);
      };
      const tell = (state: NetworkState) => {
        if (!listening) return;
        listener(state);
        waitForServer(state);
      };
      const end = device.listen(() => {
        lastTest = undefined;
        fetchState().then(tell);
      });
      fetchState().then((state) => {
        if (!state.isConnected) tell(state);
      });
      return () => {
        listening = false;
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
