// Must be there before the first module that draws.
import '#/platform/window/liveReload';
// Dialogs and drawers must hear the back key before the navigator does.
import '#/platform/shell';
import { inOwnLanguage } from '#/core/languages';
import { loadInPieces } from '#/platform/window/loadInPieces';

// In one piece, all this code would keep a slow phone's browser from answering for half a second.
inOwnLanguage(() =>
  loadInPieces([
    () => require('#/widgets/AppText'),
    () => require('#/widgets/overlay/Toast'),
    () => require('#/platform/window/GestureRoot'),
    () => require('@react-navigation/stack'),
    () => require('#/transport/request'),
    () => require('./fillSlots'),
    () => require('./stack/RouteTable'),
    () => require('./start'),
  ]),
);
