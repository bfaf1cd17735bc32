import { Platform } from 'react-native';

/** Settings that the build and the server write into the web page. A phone build takes them from its configuration. */
interface ClientRecord {
  /** The client runs as the web edition, without device functions. */
  web: boolean;
  /** Edition code. If empty, the build's own edition applies. */
  edition: string;
  /** Address of the API server. If empty, the build's own address applies. */
  baseUrl: string;
  /** Enables the pages and helpers that only tests and trials need. */
  test: boolean;
  /** Date on which the page was built, as YYYYMMDD. */
  buildDate: string;
  /** Version of the icons, appended to their addresses so that browsers do not show stale ones. */
  icons: string;
}

const presetRecord = (globalThis as { clientRecord?: Partial<ClientRecord> }).clientRecord;

export const clientRecord: ClientRecord = {
  web: false,
  edition: '',
  baseUrl: '',
  test: false,
  buildDate: '',
  icons: '',
  ...presetRecord,
};

/** The only place that distinguishes the web edition from the phone client. Features never check the platform. */
export const isWebClient = (): boolean => clientRecord.web;

export const platformName: 'android' | 'ios' | 'web' =
  Platform.OS === 'android' || Platform.OS === 'ios' ? Platform.OS : 'web';
