/*
 * Draws the open groups as a row of buttons that scrolls sideways, with the innermost one
 * highlighted and marked by an arrow. It holds no state: a press only reports the position of the
 * group, and the parent shortens the path.
 */
import { Image, Pressable, ScrollView, StyleSheet } from 'react-native';
import type { Id } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { color, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /** The open groups, starting with the outermost. */
  path: readonly { id: Id; name?: string }[];
  /** Called when the user goes back to the level that contains the group at `index`. */
  onLeave: (index: number) => void;
}

export function Breadcrumb({ path, onLeave }: Props) {
  // At the outermost level no group is open, and the bar takes up no height.
  if (!path.length) return null;
  const tint = AppTheme.primaryColor;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.bar}
      contentContainerStyle={styles.path}
    >
      {path.map(({ id, name }, index) => {
        // With the groups A and B, the row reads " A -> B". Pressing B reports 1, which leaves B
        // but keeps A open; pressing A reports 0, which leaves both.
        const isLast = index === path.length - 1;
        return (
          <Pressable key={id} role="button" style={styles.crumb} onPress={() => onLeave(index)}>
            <AppText style={{ color: isLast ? tint : color.hint }}>{isLast ? ` ${name}` : ` ${name} ->`}</AppText>
            {isLast && <Image source={loadIcon('icon_menu_arrow_down')} style={styles.arrow} tintColor={tint} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0, minHeight: size.choiceRow, backgroundColor: color.page },
  path: { paddingHorizontal: space.settings - 4 },
  crumb: { minHeight: size.choiceRow, minWidth: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  arrow: { width: 12, height: 12 },
});
