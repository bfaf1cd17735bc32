/*
 * Shows the text of the current entry and lets the user pick another from a popover anchored to
 * that text. The selected position lives in an editable value that starts from `selectedIndex`; a
 * pick updates it first and then tells the parent. `headerStyles` decides both the colours and the
 * font, for a bar in the page or for a page header.
 */
import { useRef } from 'react';
import { Image, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { useBarTint } from '#/widgets/header/BarItem';
import { loadIcon } from '#/widgets/icons/icons';
import { RowMenu } from '#/widgets/RowMenu';
import { useEditableValue } from '#/widgets/useEditableValue';

interface Props<Entry extends { text: string }> {
  menuList: readonly Entry[];
  /**
   * Text such as "2" is converted to a number; without a value, the first entry is shown.
   */
  selectedIndex?: number | string;
  onSelected: (entry: Entry, index: number) => void;
  /** Shows a bar within the page. Without it, the view is the title of a page header. */
  headerStyles?: StyleProp<ViewStyle>;
  readOnly?: boolean;
}

/** A title that opens a menu of the entries that can replace it. */
export function BuildingUnitPopupView<Entry extends { text: string }>(props: Props<Entry>) {
  const { menuList, onSelected, headerStyles, readOnly = false } = props;
  const [selected, setSelected] = useEditableValue(Number(props.selectedIndex ?? 0));
  // A position beyond the list falls back to the first entry: 5 in a list of three gives 0. Text
  // that is not a number does too, since comparing NaN is false.
  const index = selected < menuList.length ? selected : 0;
  const title = useRef<View>(null);

  const barTint = useBarTint();
  const tint = headerStyles ? AppTheme.labelTextActionColor : barTint;
  // Only a bar turns grey when it is read-only; a header keeps its tint.
  const shown = readOnly && headerStyles ? color.hint : tint;
  const text = (words: string) => (
    <AppText numberOfLines={1} style={[headerStyles ? styles.barText : styles.headerText, { color: shown }]}>
      {words}
    </AppText>
  );
  const choose = () => {
    if (!title.current) return;
    const rows = menuList.map((entry, place) => ({
      key: String(place),
      title: entry.text,
      active: place === index,
    }));
    // The row key is the entry's position, so entries with equal texts stay distinct.
    RowMenu.popover(title.current, rows, (key) => {
      const entry = menuList[Number(key)];
      if (!entry) return;
      setSelected(Number(key));
      onSelected(entry, Number(key));
    });
  };

  // Undefined if the list is empty; then a plain text without a menu takes the place of the
  // button.
  const current = menuList[index];
  return (
    <View style={headerStyles}>
      {current ? (
        <Pressable ref={title} role="button" disabled={readOnly} style={styles.title} onPress={choose}>
          {text(current.text)}
          <Image source={loadIcon('icon_menu_arrow_down')} style={styles.arrow} tintColor={shown} />
        </Pressable>
      ) : (
        text(t('没有单体数据'))
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  barText: { flexShrink: 1, fontSize: font.value },
  headerText: { flexShrink: 1, fontSize: font.dialogButton, fontWeight: 'bold' },
  arrow: { width: 14, height: 14 },
});
