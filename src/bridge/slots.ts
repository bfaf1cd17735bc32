import type { Id } from '#/core/ids';
import type { MaybeNavigator } from '#/core/session';

/** A photo, video or file that the user took or chose, and once it is stored its record. */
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
  /** How documents are named. */
  filename?: string;
  containerId?: Id;
  /** So written by the modules that send it. */
  cantainerId?: Id;
}

type Answer = (files: PageFile[], ok: boolean) => void;

/** How photos are taken. */
export interface PhotoSettings {
  watermark?: boolean;
  watermarkSetting?: unknown;
  watermarkData?: unknown;
  needEdit?: boolean;
  needSave?: boolean;
  /** The camera stays open, and answers with each photo. */
  continuousShooting?: boolean;
  /** The system's camera takes so many photos in a row; one unless told otherwise. */
  shots?: number;
  /** Places of which the user chooses one for the photo. */
  positionDatas?: unknown;
  /** The camera knows more settings, such as the albums that it offers. */
  [setting: string]: unknown;
}

/** What web modules use of the client's pages, which stand above this folder; they fill it in before the first module shows. */
interface BridgeSlots {
  takePhoto(answer: Answer, settings: PhotoSettings, navigation: MaybeNavigator): void;
  /** `capture` names one of the ways to a video. */
  recordVideo(answer: Answer, max: number, capture: string | undefined, navigation: MaybeNavigator): void;
  /** `capture` names the album or the kind of file. */
  pickFiles(answer: Answer, max: number, capture: string, navigation: MaybeNavigator): void;
  /** Opens the client's own album, which is a web module itself. */
  openOwnAlbum(answer: Answer, max: number, navigation: MaybeNavigator, title?: string, selected?: PageFile[]): void;
  /** Shows a photo among the others, or a video. */
  showMedia(files: PageFile[], index: number): void;
  /** Opens a picker of drawings or models by its name. */
  openBimPicker(name: string, args: unknown[]): void;
  chooseSite(question: Record<string, unknown>, answer: (site: object) => void, leave: () => void): void;
  /** Lets the user connect a measuring device of these types, or of any. */
  selectDevice(types?: string[]): Promise<void>;
  logout(navigation: MaybeNavigator): Promise<void>;
  openLeftDrawer(): Promise<void>;
  /** Without an image the card shows the client's own. */
  shareWX(url: string, title: string, description: string, image?: string): Promise<void>;
}

export const bridgeSlots: Partial<BridgeSlots> = {};
