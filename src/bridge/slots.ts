import type { Id } from '#/core/ids';
import type { MaybeNavigator } from '#/core/session';

/** A photo, video or file that the user has taken or chosen. After its upload, the stored record. */
export interface PageFile {
  name?: string;
  length?: number;
  path?: string;
  url?: string;
  objectId?: string;
  type?: string;
  thumbnailPath?: string;
  randomKey?: string;
  videoUrl?: string;
  /** Name of a document. */
  filename?: string;
  containerId?: Id;
  /** A misspelling that some modules send. */
  cantainerId?: Id;
}

type Answer = (files: PageFile[], ok: boolean) => void;

/** Settings for taking photos. */
export interface PhotoSettings {
  watermark?: boolean;
  watermarkSetting?: unknown;
  watermarkData?: unknown;
  needEdit?: boolean;
  needSave?: boolean;
  /** The camera stays open and calls back with each photo. */
  continuousShooting?: boolean;
  /** How many photos the system's camera may take in a row. The default is one. */
  shots?: number;
  /** Places from which the user chooses one for the photo. */
  positionDatas?: unknown;
  /** Further settings of the camera, such as the albums that it offers. */
  [setting: string]: unknown;
}

interface PlaceWish {
  navigation: MaybeNavigator;
  on: 'drawing' | 'model';
  /** Offers the files of all versions, not only of the latest. */
  ofAllVersions?: boolean;
  /** The present place. */
  place: Record<string, unknown>;
  /** Passed on to the pages on which the user chooses. */
  relevantData: Record<string, unknown>;
  createExtra?: object;
  loadDotsData: () => Promise<{ data: unknown[] }>;
  onDotClick?: (dot: object) => void;
}

/** Functions of upper layers that web modules need. This folder may not import them, so they are filled in at start. */
interface BridgeSlots {
  takePhoto(answer: Answer, settings: PhotoSettings, navigation: MaybeNavigator): void;
  /** `capture` selects how the video is taken or chosen. */
  recordVideo(answer: Answer, max: number, capture: string | undefined, navigation: MaybeNavigator): void;
  /** `capture` selects the album or the type of file. */
  pickFiles(answer: Answer, max: number, capture: string, navigation: MaybeNavigator): void;
  /** Opens the client's own album, which is itself a web module. */
  openOwnAlbum(answer: Answer, max: number, navigation: MaybeNavigator, title?: string, selected?: PageFile[]): void;
  /** Shows a photo together with the others, or a video. */
  showMedia(files: PageFile[], index: number): void;
  /** Lets the user choose a point on a drawing or an element of a model. */
  choosePlace(wish: PlaceWish): Promise<object | undefined>;
  chooseSite(question: Record<string, unknown>, answer: (site: object) => void, leave: () => void): void;
  /** Lets the user connect a measuring device of one of these types, or of any type. */
  selectDevice(types?: string[]): Promise<void>;
  logout(navigation: MaybeNavigator): Promise<void>;
  openLeftDrawer(): Promise<void>;
  /** Without an image, the card shows the client's icon. */
  shareWX(url: string, title: string, description: string, image?: string): Promise<void>;
}

export const bridgeSlots: Partial<BridgeSlots> = {};
