/*
 * Draws the band at the top of a home page, with the chosen project's name over a picture. Sizes
 * come from the shell's props, while the colours follow the theme and the edition. A press on the
 * name pushes the project list for the present tenant and member.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { HeaderViewProps } from '#/shell/menu';
import { Skyline } from '#/shell/menu/mainPage';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * Includes the `marginTop` that the shell passes, which is subtracted below: with a margin of 20,
 * the band is 62 high.
 */
const HEIGHT = 82;

/** A band with the project's name. A press opens the list of projects. */
export const SectionHeaderSimpleView = ({ navigation, marginTop, width }: HeaderViewProps) => {
  // A forced white theme uses the fixed text colour at size 22. Otherwise the name has the
  // navigation bar's tint at size 24.
  const isLight = EditionConfig.isForceWhiteTheme();
  const open = () =>
    storage.pushNext(navigation, 'ProjectsPage', { tenantId: storage.getTenantId(), id: storage.getMemberId() });
  return (
    <View style={[styles.band, { width, height: HEIGHT - marginTop, backgroundColor: AppTheme.navBarColor }]}>
      <Skyline source={loadIcon('icon_main_top_bg')} />
      <Pressable role="button" style={styles.press} onPress={open}>
        <AppText
          role="heading"
          aria-level={1}
          numberOfLines={1}
          style={isLight ? styles.dark : [styles.light, { color: AppTheme.navBarTintColor }]}
        >
          {storage.loadChosenProjectName()}
        </AppText>
      </Pressable>
    </View>
  );
};

/**
 * `flex-end` keeps the name at the bottom of the band whatever its height, and `overflow` cuts off
 * what extends beyond it.
 */
const styles = StyleSheet.create({
  band: { justifyContent: 'flex-end', marginBottom: 28, overflow: 'hidden' },
  press: { marginHorizontal: 21, marginBottom: 20 },
  light: { fontSize: 24 },
  dark: { color: color.text, fontSize: 22 },
});
