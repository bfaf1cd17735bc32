/*
 * Draws the profile on a coloured area, a row that opens the offline data unless the edition hides
 * it, and a transparent header above the scrolling content. The scroll position is reduced to one
 * boolean, which switches the tint of the settings button as the background behind it changes.
 */
import { useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { usePageLayout } from '#/shell/menu/mainPage';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';

/** Below this scroll position, the header is over the white part of the page. */
const COLOURED = 140;

/** The user's own page, with the profile and a link to the offline data. */
export function MinePage({ navigation }: { navigation: MenuNavigation }) {
  // The header is positioned absolutely and takes up no room, so its height becomes the top
  // padding of the coloured area. Without that, the avatar would begin beneath the header.
  const { width, headerHeight } = usePageLayout();
  // A boolean instead of the offset, because scroll events arrive in quick succession and only
  // crossing the threshold should change the state. At 140 it is still false, at 141 it is true.
  const [isFar, setFar] = useState(false);
  const tintColor = isFar ? AppTheme.navBarColor : AppTheme.navBarTintColor;
  // The wave keeps its proportions at any width: a page 750 wide gives a height of 750 * 280 / 375
  // = 560. The header comes after the scroll view, so that it is drawn on top and receives the
  // presses.
  return (
    <View style={styles.page}>
      <ScrollView
        bounces={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setFar(nativeEvent.contentOffset.y > COLOURED)}
      >
        <View style={[styles.top, { paddingTop: headerHeight, backgroundColor: AppTheme.primaryColor }]}>
          <Image
            source={loadIcon('icon_mine_wave')}
            style={[styles.wave, { width, height: (width * 280) / 375 }]}
            resizeMode="cover"
          />
          <Image source={loadIcon('icon5_user_avatar')} style={styles.avatar} />
          <AppText style={styles.name}>{storage.loadUserInfo()?.accountInfo?.name}</AppText>
        </View>
        {!EditionConfig.isHiddenOfflineManage() && (
          <Pressable
            role="button"
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            onPress={() => storage.pushNext(navigation, 'OfflineManagePage', { menuId: 'l004' })}
          >
            <Image source={loadIcon('icon_my_offline_manage')} style={styles.icon} />
            <AppText style={styles.rowText}>{t('离线管理')}</AppText>
            <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />
          </Pressable>
        )}
      </ScrollView>
      <PageHeader
        style={styles.header}
        left={
          <BarItems.LeftBarItem
            imageSource={loadIcon('icon_my_setting_white')}
            label={t('设置')}
            options={{ tintColor }}
            onPress={() => storage.pushNext(navigation, 'SettingPage')}
          />
        }
      />
    </View>
  );
}

/**
 * The wave is outside the layout and may be taller than the coloured area, whose hidden overflow
 * cuts it off. The negative outline offset draws a row's outline inside its edges.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  header: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: 'transparent' },
  top: { alignItems: 'center', gap: 7, paddingBottom: 40, marginBottom: space.row, overflow: 'hidden' },
  wave: { position: 'absolute', top: 0, left: 0 },
  avatar: { width: 90, height: 90 },
  name: { color: color.white, fontSize: 22 },
  row: {
    ...inColumn.form,
    minHeight: size.settingsRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.settings,
    borderBottomWidth: 1,
    borderBottomColor: color.line,
    outlineOffset: -2,
  },
  pressed: { opacity: 0.6 },
  icon: { width: size.icon, height: size.icon },
  rowText: { flex: 1, fontSize: font.value },
  arrow: { width: 12, height: 12 },
});
