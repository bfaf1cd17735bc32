import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Navigator } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
import { TabIconImage } from '#/widgets/tabItems/TabIconImage';
import { TabPane } from '#/widgets/tabs/TabPane';
import { AboveBar, CreateButton } from './CreateBar';

export interface ModuleTab {
  title: string;
  /** The page's title while the tab is active, if it differs from the tab's title. */
  header?: string;
  /** Name of the icon. The active tab uses the icon with the suffix "_selected". */
  icon: string;
  /** Shown at the right of the header. */
  renderRight?: () => ReactNode;
  renderContent: () => ReactNode;
}

interface Props {
  navigation: Navigator;
  tabs: readonly ModuleTab[];
  /** Adds the button in the middle of the bar. */
  onCreate?: () => void;
}

/** The main page of a module, with tabs at the bottom and a create button between them. */
export function ModulePage({ navigation, tabs, onCreate }: Props) {
  const { bottom } = useSafeAreaInsets();
  const [active, setActive] = useState(0);
  const current = tabs[active];

  const faces = tabs.map(({ title, icon }, index) => {
    const isActive = index === active;
    return (
      <Pressable
        key={title}
        role="tab"
        aria-selected={isActive}
        style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
        onPress={() => setActive(index)}
      >
        <TabIconImage icon={isActive ? `${icon}_selected` : icon} active={isActive} />
        <AppText style={[styles.title, isActive && { color: AppTheme.primaryColor }]}>{title}</AppText>
      </Pressable>
    );
  });
  const middle = Math.ceil(tabs.length / 2);
  // A `tablist` may contain only tabs, so the button is drawn over a gap between them.
  const around = tabs.map(({ title }) => <View key={title} style={styles.besideCreate} />);
  if (onCreate) {
    faces.splice(middle, 0, <View key="create" style={styles.create} />);
    around.splice(middle, 0, <CreateButton key="create" onPress={onCreate} />);
  }
  return (
    <Page
      navigation={navigation}
      title={current?.header ?? current?.title}
      right={current?.renderRight?.()}
      column="full"
    >
      <AboveBar
        bar={
          <View style={[styles.bar, { paddingBottom: bottom }]}>
            <View role="tablist" style={styles.tabs}>
              {faces}
            </View>
            {onCreate && <View style={[StyleSheet.absoluteFill, styles.tabs, styles.above]}>{around}</View>}
          </View>
        }
      >
        {tabs.map(({ title, renderContent }, index) => (
          <TabPane key={title} isShown={index === active}>
            {renderContent()}
          </TabPane>
        ))}
      </AboveBar>
    </Page>
  );
}

/** Maximum width of a tab. */
const TAB = 160;

const styles = StyleSheet.create({
  // Keeps the button, which is higher than the bar, above the list.
  bar: { zIndex: 1, borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  tabs: { flexDirection: 'row', justifyContent: 'center' },
  above: { pointerEvents: 'box-none' },
  besideCreate: { flex: 1, maxWidth: TAB, pointerEvents: 'none' },
  // Keeps the icons aligned if one title needs two lines.
  tab: { flex: 1, maxWidth: TAB, minHeight: 56, alignItems: 'center', paddingVertical: 7, gap: 2 },
  pressed: { opacity: 0.6 },
  title: { color: color.tabText, fontSize: font.note, textAlign: 'center' },
  create: { width: 70 },
});
