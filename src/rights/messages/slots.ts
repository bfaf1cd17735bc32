import type { ModuleRecord } from '#/core/records';
import type { MaybeNavigator } from '#/core/session';
import type { MobileLink, OpenableMessage } from './message';

/** What opening a message needs from features; the client fills it in at start. */
interface MessageSlots {
  /** Opens a module whose web pages lie on the device; false when it has none. */
  openOfflinePackage(link: MobileLink, navigation: MaybeNavigator, module?: ModuleRecord): boolean | Promise<true>;
  /** Address of the folder with the client's own web pages. */
  localPagesFolder(): string;
  openMarkup(navigation: MaybeNavigator, message: OpenableMessage): Promise<void>;
  replyToMarkup(navigation: MaybeNavigator, message: OpenableMessage): Promise<void>;
}

export const messageSlots: Partial<MessageSlots> = {};
