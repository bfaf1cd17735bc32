/*
 * Draws a card with five fixed categories and opens what the menu configures for the pressed one.
 * The category's name links the two: it is compared with the names of the section's children, and
 * the last match wins. Opening goes through a check of the rights, and every refusal ends in the
 * same message.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius, space } from '#/core/tokens';
import { isHasBrowseAll } from '#/rights/actionRights';
import { eventsIOProject } from '#/services/events';
import { type MenuEntry, openAfterRights, pageParams, type SectionViewProps } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';

/** These five are the same on every home page. The menu configures what they open. */
const categories = [
  { name: '设计', icon: 'icon_sets_design' },
  { name: '工程', icon: 'icon_sets_project' },
  { name: '质量', icon: 'icon_sets_quality' },
  { name: '进度', icon: 'icon_sets_progress' },
  { name: '成本', icon: 'icon_sets_costing' },
];

const refuse = () => Toast.info(t('暂无访问权限'));

/** The five business areas. */
export function SectionSetsView({ menuItem, navigation }: SectionViewProps) {
  if (!menuItem) return null;
  // `entry` is undefined if the menu has no child of that name. An entry without children is
  // refused too, before any rights are requested.
  const open = (entry: MenuEntry | undefined) => {
    if (!entry?.children?.length) {
      refuse();
      return;
    }
    const { moduleCode = '', ignoreAuth, path, type } = entry;
    // The callback runs once the rights are settled, so the authority must be read inside it and
    // not before.
    const isOpening = openAfterRights({ moduleCode, ignoreAuth, maxSeconds: 10, failure: t('暂无访问权限') }, () => {
      // A configured path takes precedence over the type. If both are empty there is no page, and
      // the press is refused.
      const page = path || type;
      const mayBrowse = isHasBrowseAll(storage.loadAuthority(moduleCode));
      if (page && mayBrowse) storage.pushNext(navigation, namedPage(page), pageParams(entry));
      else refuse();
    });
    // The event is sent only if `openAfterRights` reports that it is opening the entry.
    if (isOpening) eventsIOProject(entry);
  };
  return (
    <LinearGradient colors={['#5B9BFF', AppTheme.primaryColor]} style={styles.card}>
      <Image source={loadIcon('icon_main_sets_bg')} style={styles.picture} />
      {categories.map(({ name, icon }) => (
        <Pressable
          key={name}
          role="button"
          style={({ pressed }) => [styles.category, pressed && styles.pressed]}
          onPress={() => open(menuItem.children.findLast((entry) => entry.name === name))}
        >
          <Image source={loadIcon(icon)} style={styles.icon} />
          <AppText style={styles.name}>{t(name)}</AppText>
        </Pressable>
      ))}
    </LinearGradient>
  );
}

/**
 * Card and picture share the height of 114, so change them together. The hidden overflow cuts the
 * picture at the rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    height: 114,
    flexDirection: 'row',
    margin: space.card,
    marginTop: 0,
    borderRadius: radius.card,
    overflow: 'hidden',
  },
  picture: { position: 'absolute', right: 0, bottom: 0, width: 196, height: 114 },
  category: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10 },
  pressed: { opacity: 0.5 },
  icon: { width: 30, height: 30 },
  name: { color: color.white, fontSize: font.body },
});
