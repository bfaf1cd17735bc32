import { type ReactNode, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PAGE_NAME_HOME } from '#/core/constants';
import { t } from '#/core/i18n';
import { kitTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon, loadIconV5 } from '#/widgets/icons/icons';
import type { MenuEntry } from '../menuTypes';

/** The user's own pages, which menus place without an icon. */
const ownPages = ['MySettingPage', 'SettingPage', 'MyPage', 'MinePage'];

/** The icons for both states: two pictures in their own colours, or one that is tinted. */
const iconsOf = ({ icon, type = '' }: MenuEntry) => {
  const fallback = loadIcon(ownPages.includes(type) ? 'icon_main_mine' : 'icon_main_main_page');
  const normal = loadIconV5(icon || type, fallback);
  const isAddress = Boolean(icon?.includes('://'));
  const name = icon?.endsWith('.png')
    ? icon.replace(/\.png$/, '_selected.png')
    : !isAddress && icon && `${icon}_selected`;
  const selected = name ? loadIcon(name, normal) : normal;
  return { normal, selected, isTinted: normal === selected && !isAddress };
};

/** The icon of a tab. If the server has none for the selected state, the normal one is shown. */
function TabIcon({ entry, isActive, tint }: { entry: MenuEntry; isActive: boolean; tint: string }) {
  const { normal, selected, isTinted } = iconsOf(entry);
  const [hasFailed, setHasFailed] = useState(false);
  return (
    <Image
      source={isActive && !hasFailed ? selected : normal}
      style={styles.icon}
      tintColor={isTinted ? tint : undefined}
      resizeMode="contain"
      onError={() => isActive && setHasFailed(true)}
    />
  );
}

interface Props {
  tabs: readonly MenuEntry[];
  activeIndex: number;
  onChange: (index: number) => void;
  /** Shown at the corner of a tab's icon. */
  renderBadge?: (tab: MenuEntry) => ReactNode;
}

/** The entries of a menu as tabs at the bottom of a page. */
export function BottomTabBar({ tabs, activeIndex, onChange, renderBadge }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: bottom }]}>
      {tabs.map((entry, index) => {
        const isActive = index === activeIndex;
        const tint = isActive ? kitTheme.tvBarBtnIconActiveTintColor : kitTheme.tvBarBtnIconTintColor;
        const text = isActive ? kitTheme.tvBarBtnActiveTitleColor : kitTheme.tvBarBtnTitleColor;
        return (
          <Pressable
            key={entry.id}
            role="tab"
            aria-selected={isActive}
            style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
            onPress={() => onChange(index)}
          >
            <TabIcon entry={entry} isActive={isActive} tint={tint} />
            <AppText numberOfLines={1} style={[styles.title, { color: text }]}>
              {entry.name || t(PAGE_NAME_HOME)}
            </AppText>
            {renderBadge?.(entry)}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderTopColor: color.lineDay,
    backgroundColor: color.white,
  },
  tab: { flex: 1, maxWidth: 160, minHeight: 56, alignItems: 'center', justifyContent: 'center', gap: 2 },
  pressed: { opacity: 0.6 },
  icon: { width: 24, height: 24 },
  title: { fontSize: font.note },
});
