import type { ModuleRecord } from '#/core/records';
import type { MaybeNavigator } from '#/core/session';
import type { MobileLink, OpenableMessage } from './message';

/** Functions of features that are needed to open a message. The client sets them at start-up. */
interface MessageSlots {
  /** Opens a module whose web pages are stored on the device. Returns false if there are none. */
  openOfflinePackage(link: MobileLink, navigation: MaybeNavigator, module?: ModuleRecord): boolean | Promise<true>;
  /** URL of the folder with the client's own web pages. */
  localPagesFolder(): Promise<string>;
  openMarkup(navigation: MaybeNavigator, message: OpenableMessage): Promise<void>;
  replyToMarkup(navigation: MaybeNavigator, message: OpenableMessage): Promise<void>;
}

export const messageSlots: Partial<MessageSlots> = {};
