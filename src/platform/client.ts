import { Platform } from 'react-native';

/** What the build and the server write into the page; a phone build takes the same from its settings. */
interface ClientRecord {
  /** The client runs as the web edition, without device functions. */
  web: boolean;
  /** Edition code; empty takes the one of the build. */
  edition: string;
  /** Address of the API server; empty takes the one of the build. */
  baseUrl: string;
  /** Opens the pages and helpers that only tests and trials need. */
  test: boolean;
  /** When the page was built: eight digits, year first. */
  buildDate: string;
  /** Version of the icons that browsers fetch by name. */
  icons: string;
}

const given = (globalThis as { clientRecord?: Partial<ClientRecord> }).clientRecord;

export const clientRecord: ClientRecord = {
  web: false,
  edition: '',
  baseUrl: '',
  test: false,
  buildDate: '',
  icons: '',
  ...given,
};

/** The only place that tells the web edition from the phone client. Features never ask for the platform. */
export const isWebClient = (): boolean => clientRecord.web;

export const platformName: 'android' | 'ios' | 'web' =
  Platform.OS === 'android' || Platform.OS === 'ios' ? Platform.OS : 'web';
