import type { PageData } from './action';
import type { PageView } from './PageView';

/** Whoever embeds or extends the client can take over any action or topic by installing these. */
interface Hooks {
  onCustomApiMessage?: (action: string, data: PageData, view: PageView) => unknown;
  onCustomApiPubSub?: (topic: string, data: unknown, view: PageView) => unknown;
}

export const hooks = globalThis as Hooks;
