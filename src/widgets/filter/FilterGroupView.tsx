/*
 * Lays out the children of a group under its name and folds them when they need more height than
 * the group allows. The children are measured after layout, and that height decides whether the
 * fold button exists at all.
 */
import { type ReactNode, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { type FilterGroup, GROUP_TYPE } from './filterData';

/** A group with its title. A long group is folded until the user opens it. */
export function FilterGroupView({ group, children }: { group: FilterGroup; children: ReactNode }) {
  const { name, groupType, minHeight = 140 } = group;
  const [open, setOpen] = useState(false);
  // Zero until the first layout, so the group is first drawn unfolded. The measured view lies
  // inside the clipped one and keeps its full height while folded; measuring the outer view would
  // report the folded height and undo the fold.
  const [needed, setNeeded] = useState(0);
  // With the default limit of 140, content of 200 folds, while content of exactly 140 stays open
  // and gets no button.
  const folds = groupType === GROUP_TYPE.expandable && needed > minHeight;
  return (
    <View style={styles.group}>
      <View style={styles.head}>
        <AppText style={styles.name}>{name}</AppText>
        {folds && (
          <Pressable role="button" aria-expanded={open} style={styles.more} onPress={() => setOpen(!open)}>
            <AppText style={styles.moreText}>{open ? t('收起') : t('展开')}</AppText>
            <Image source={loadIcon(open ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down')} style={styles.arrow} />
          </Pressable>
        )}
      </View>
      <View style={folds && !open && { height: minHeight, overflow: 'hidden' }}>
        <View style={styles.items} onLayout={({ nativeEvent }) => setNeeded(nativeEvent.layout.height)}>
          {children}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { paddingHorizontal: 16, paddingBottom: 16 },
  head: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  name: { flexShrink: 1, fontSize: font.value, fontWeight: 'bold' },
  more: { minWidth: size.target, minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  moreText: { color: color.textSecond },
  arrow: { width: 12, height: 12 },
  items: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
