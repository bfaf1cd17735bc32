import { popupHost } from './popupHost';
import { SheetFrame } from './SheetFrame';

/** Shows a view as a sheet at the bottom of the window. */
export const QRNActionSheet = popupHost({ position: 'bottom' }, (view) => <SheetFrame>{view}</SheetFrame>);

/** Shows a view in the middle of the window. @public */
export const PopupSheet = popupHost({ position: 'center' });
