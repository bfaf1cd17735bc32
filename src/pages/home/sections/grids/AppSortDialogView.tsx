/*
 * Shows a modal overlay in which the user drags the apps of a section into a new order. `sortApps`
 * opens it, the grid reports each new order to the dialog, and the button passes the latest one to
 * `finish`. Nothing is stored here: the caller gets the sorted apps and decides what to do with
 * them.
 */
import { useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, radius, space } from '#/core/tokens';
import type { MenuEntry } from '#/shell/menu';
import { AppTileFace } from '#/shell/menu/tiles/AppTile';
import { tileHeight } from '#/shell/menu/tiles/tileLayout';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { DragGrid } from '../sorting/DragGrid';
import { SortingScrollView } from '../sorting/SortingScrollView';

interface SortedSection {
  title: string;
  apps: MenuEntry[];
  defaultIcon: string;
  flag: string;
}

interface Props extends SortedSection {
  /** Called with the apps in their new order. */
  callback: (apps: MenuEntry[]) => void;
}

const tileWidth = 92;
const padding = 16;

/** A dialog to sort the apps of a section by dragging. */
function AppSortDialogView({ title, apps, defaultIcon, flag, callback }: Props) {
  const window = useWindowDimensions();
  // A ref is enough because the grid draws the new order itself, so this component needn't render
  // again. It starts with the given apps, so confirming without a drag returns them unchanged.
  const sorted = useRef(apps);
  // As many whole tiles as fit between the margins, but at most three: 250 units of free width
  // give floor(250 / 92) = 2 columns.
  const columns = Math.min(Math.floor((window.width - 2 * (padding + space.card)) / tileWidth), 3);
  return (
    <View style={[styles.card, { width: columns * tileWidth + 2 * padding, maxHeight: window.height * 0.8 }]}>
      <AppText role="heading" style={styles.title}>
        {title}
      </AppText>
      <SortingScrollView style={styles.apps}>
        <DragGrid
          items={apps}
          cell={{ columns, width: tileWidth, height: tileHeight() }}
          renderItem={(item) => <AppTileFace width={tileWidth} {...{ item, defaultIcon, flag }} />}
          onSort={(items) => {
            sorted.current = items;
          }}
        />
      </SortingScrollView>
      <ActionButton text={t('完成')} isDisabled={() => false} onPress={() => callback(sorted.current)} />
    </View>
  );
}

/** Opens the dialog. `onDone` is called only if the user confirms. */
export const sortApps = (section: SortedSection, onDone: Props['callback']): void => {
  // Uses `key` before its declaration below. That works because the function runs only on a press
  // of the button, when `openOverlay` has already returned the key.
  const finish = (apps: MenuEntry[]) => {
    closeOverlay(key);
    onDone(apps);
  };
  const dialog = <AppSortDialogView {...section} callback={finish} />;
  const key = openOverlay(dialog, { modal: true, backdropOpacity: 0.25, label: section.title });
};

const styles = StyleSheet.create({
  card: { padding, borderRadius: radius.settingsCard, backgroundColor: color.white },
  title: { color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
  apps: { flexShrink: 1, marginVertical: 16 },
});
