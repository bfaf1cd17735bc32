// Must be loaded before the first module that renders.
import '#/platform/window/liveReload';
// Must be loaded before the navigator, so that dialogs and drawers get the back key first.
import '#/platform/shell';
import { inOwnLanguage } from '#/core/languages';
import { loadInPieces } from '#/platform/window/loadInPieces';

// Loaded in pieces, because all this code at once would block the browser of a slow phone for half a second.
inOwnLanguage(() =>
  loadInPieces([
    () => require('#/widgets/AppText'),
    () => require('#/widgets/overlay/Toast'),
    () => require('#/platform/window/GestureRoot'),
    () => require('./stack/Stack'),
    () => require('#/transport/request'),
    () => require('./fillSlots'),
    () => require('./stack/RouteTable'),
    () => require('./start'),
  ]),
);
