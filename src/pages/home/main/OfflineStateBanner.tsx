/*
 * Shows a slim notice while the client is offline and lets the user leave that mode. Pressing the
 * link only asks; the stored state changes, and the home page opens, after the user confirms.
 * Closing hides the notice in this mounted component and stores nothing.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { isClientOffline } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { TouchTarget } from '#/widgets/TouchTarget';

const returnToNetwork = (navigation: MenuNavigation): void => {
  storage.setOfflineState(true);
  // Open the home page first, because a new home page hides all notices.
  storage.gotoHomePage(navigation);
  Toast.info(`${t('后台已开始同步您离线模式下编辑的单据，')}\n${t('您可在离线管理中查看同步结果')}`, 3);
};

const ask = (navigation: MenuNavigation): void => {
  const { style_confirm } = ActionModal.buttonStyles();
  ActionModal.alertConfirm(t('当前操作环境为离线模式，要恢复至网络模式吗？'), null, undefined, {
    text: t('网络模式'),
    style: [style_confirm, { color: AppTheme.labelTextActionColor }],
    onPress: () => returnToNetwork(navigation),
  });
};

/** A banner for the client's offline mode, with a link to leave it. */
export function OfflineStateBanner({ navigation }: { navigation: MenuNavigation }) {
  // The initialiser runs once, on mounting, and later calls only set false. A client that goes
  // offline afterwards therefore doesn't open the notice in this instance.
  const [isOpen, setOpen] = useState(() => isClientOffline());
  // The present state is checked again on each render, because isOpen stays true when the client
  // is back online.
  if (!isOpen || !isClientOffline()) return null;
  return (
    <View style={styles.row}>
      <Image source={loadIcon('icon_offline_main_page_blue')} style={styles.icon} tintColor={AppTheme.imageTintColor} />
      <AppText style={styles.text}>{t('当前网络不畅，已进入')}</AppText>
      <TouchTarget role="button" reach={{ y: 10 }} onPress={() => ask(navigation)}>
        <AppText style={[styles.text, { color: AppTheme.primaryColor }]}>{t('离线模式')}</AppText>
      </TouchTarget>
      <View style={styles.gap} />
      <TouchTarget role="button" aria-label={t('关闭')} reach={14} onPress={() => setOpen(false)}>
        <Image source={loadIcon('icon_category_item_close')} style={styles.cross} />
      </TouchTarget>
    </View>
  );
}

/**
 * The empty gap takes up the free width, which pushes the cross to the right edge.
 */
const styles = StyleSheet.create({
  row: { minHeight: 28, flexDirection: 'row', alignItems: 'center', marginHorizontal: 16 },
  icon: { width: 16, height: 16, marginRight: 6 },
  text: { color: color.text, fontSize: font.body },
  gap: { flex: 1 },
  cross: { width: 16, height: 16 },
});
