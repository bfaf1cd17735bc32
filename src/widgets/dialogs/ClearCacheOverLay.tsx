/*
 * Shows one confirmation dialog and runs the caller's `clean` only if the user confirms. The key
 * in `shown` ties `show` and `hide` together, so a second `show` replaces the open dialog instead
 * of stacking another one.
 */
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { closeOverlay, openOverlay } from '../overlay';
import { DialogBox } from './DialogBox';

let shown: string | null = null;

const hide = (): void => {
  if (shown !== null) closeOverlay(shown);
  shown = null;
};

/** Asks before the offline data of the web modules is deleted. The caller deletes it. */
export const ClearCacheOverLay = {
  show(clean: () => void): void {
    hide();
    const actions = [
      { text: t('取消'), style: { color: '#5b5b5b' } },
      { text: t('清除'), style: { color: AppTheme.labelTextActionColor }, onPress: clean },
    ];
    shown = openOverlay(
      <DialogBox
        message={t('此操作将删除您已缓存的离线应用相关数据，确定清除吗？')}
        actions={actions}
        onAction={({ onPress }, event) => {
          // Closes for both buttons; the cancel action has no `onPress`, so nothing follows it.
          hide();
          onPress?.(event);
        }}
      />,
    );
  },
  hide,
};
