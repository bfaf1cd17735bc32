import { type ReactNode, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, radius, space } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { SectionGroupView } from '#/widgets/menuItems/SectionGroupView';
import type { MenuGroup } from '../menuTypes';
import { cardPadding } from './tileLayout';

interface Props {
  section: MenuGroup;
  /** If set, the settings button is shown. */
  onSettings?: () => void;
  settingsIcon?: string;
  children: ReactNode;
}

/** A section of a home page with its title. The menu decides whether it can be folded, unless it has settings. */
export function SectionCard({ section, onSettings, settingsIcon, children }: Props) {
  const { collapse = false, collapsed = false } = section.config ?? {};
  // The area for folding would cover the settings button.
  const canFold = collapse && !onSettings;
  const [isFolded, setFolded] = useState(collapsed && !onSettings);
  return (
    <View style={styles.card}>
      <View>
        <SectionGroupView
          item={{ ...section, name: section.name || (onSettings ? t('分组标题内容') : ''), onPress: onSettings }}
          icon={settingsIcon}
          style={styles.title}
          actionStyle={styles.settings}
        />
        {canFold && (
          <Pressable
            role="button"
            aria-label={section.name}
            aria-expanded={!isFolded}
            style={styles.fold}
            onPress={() => setFolded(!isFolded)}
          >
            <Image source={loadIcon(isFolded ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down')} style={styles.arrow} />
          </Pressable>
        )}
      </View>
      {!isFolded && children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    margin: space.card,
    marginTop: 0,
    paddingHorizontal: cardPadding,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  title: { marginLeft: -cardPadding },
  settings: { marginRight: 16 - cardPadding },
  /** The whole row folds the section. */
  fold: { ...StyleSheet.absoluteFill, alignItems: 'flex-end', justifyContent: 'center', paddingRight: 10 },
  arrow: { width: 16, height: 16 },
});
