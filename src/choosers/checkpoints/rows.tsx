import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { asCurrent } from '#/widgets/asCurrent';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { loadIcon } from '#/widgets/icons/icons';
import { HighlightedText } from '#/widgets/search/HighlightedText';
import { TouchTarget } from '#/widgets/TouchTarget';

const INDENT = 16;
/** From this level on, groups have a darker background, because their indent no longer distinguishes them. */
const DEEP = 4;

interface GroupProps {
  name?: string;
  /** True or false for groups that show their entries below them. Undefined if a tap opens another level. */
  open?: boolean;
  level?: number;
  onPress: () => void;
}

export function GroupRow({ name, open, level = 0, onPress }: GroupProps) {
  const folds = open !== undefined;
  const arrow = folds ? (open ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down') : 'icon_arrow_right_gray';
  return (
    <Pressable
      role="button"
      aria-expanded={open}
      style={({ pressed }) => [
        styles.row,
        { paddingLeft: space.settings + Math.min(level, DEEP) * INDENT },
        (pressed || level >= DEEP) && styles.dark,
      ]}
      onPress={onPress}
    >
      {!folds && <Image source={loadIcon('icon_modeltree_folder_close')} style={styles.folder} resizeMode="contain" />}
      <AppText style={[styles.name, styles.group]}>{name}</AppText>
      <Image source={loadIcon(arrow)} style={styles.arrow} tintColor={color.hint} />
    </Pressable>
  );
}

interface ItemProps {
  name?: string;
  /** The item's groups, for items that are shown outside the catalogue. */
  path?: string;
  level?: number;
  selected?: boolean;
  /** Whether the item is ticked, if several can be chosen. */
  ticked?: boolean;
  /** The item cannot be combined with the ticked ones. */
  disabled?: boolean;
  /** Search words to highlight in the name. */
  words?: string;
  /** Buttons for the item. */
  actions?: ReactNode;
  /** A tap opens a page. */
  opens?: boolean;
  onPress: () => void;
}

/** The row and its buttons are siblings, so that a tap on a button does not also select the item. */
export function ItemRow({ name = '', path, level = 0, selected, ticked, disabled, ...props }: ItemProps) {
  const { words, actions, opens, onPress } = props;
  const canTick = ticked !== undefined;
  return (
    <View style={[styles.row, styles.itemRow]}>
      <Pressable
        role={canTick ? 'checkbox' : 'button'}
        aria-checked={ticked}
        {...asCurrent(selected)}
        disabled={disabled}
        style={({ pressed }) => [
          styles.item,
          { paddingLeft: space.settings + Math.min(level, DEEP) * INDENT },
          pressed && styles.dark,
          disabled && styles.disabled,
        ]}
        onPress={onPress}
      >
        {canTick && <CheckIcon selected={ticked} />}
        <View style={styles.texts}>
          <HighlightedText
            text={name}
            keywords={words}
            all
            style={[styles.name, selected && { color: AppTheme.labelTextActionColor }]}
          />
          {!!path && <AppText style={styles.path}>{path}</AppText>}
        </View>
      </Pressable>
      {actions}
      {selected && (
        <Image
          source={loadIcon('icon_choose_list_selected')}
          style={styles.tick}
          tintColor={AppTheme.imageTintColor}
          resizeMode="contain"
        />
      )}
      {opens && <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} tintColor={color.hint} />}
    </View>
  );
}

interface ActionProps {
  icon: string;
  label: string;
  onPress: () => void;
}

/** An icon button for an item. */
export const ItemAction = ({ icon, label, onPress }: ActionProps) => (
  <TouchTarget role="button" aria-label={label} reach={0} style={styles.action} onPress={onPress}>
    <Image source={loadIcon(icon)} style={styles.actionIcon} tintColor={AppTheme.imageTintColor} />
  </TouchTarget>
);

export const StandardsAction = ({ onPress }: Pick<ActionProps, 'onPress'>) => (
  <ItemAction icon="icon_benchmark" label={t('查看规范')} onPress={onPress} />
);

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingRight: space.settings,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
    outlineOffset: -2,
  },
  itemRow: { gap: 0 },
  dark: { backgroundColor: color.page },
  item: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    outlineOffset: -2,
  },
  disabled: { opacity: 0.4 },
  texts: { flexShrink: 1 },
  name: { flexShrink: 1, fontSize: font.value },
  group: { flexGrow: 1, paddingVertical: 8 },
  path: { color: color.hint, fontSize: font.note },
  folder: { width: size.iconSmall, height: size.iconSmall },
  arrow: { width: 16, height: 16 },
  tick: { width: 18, height: 18 },
  action: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  actionIcon: { width: size.iconSmall, height: size.iconSmall },
});
