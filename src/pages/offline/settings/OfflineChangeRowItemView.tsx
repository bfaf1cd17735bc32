/*
 * Shows a button whose text names the mode it leads to, not the present one. The mode is read
 * while rendering, and the switch itself is left to `changeMode`.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { space } from '#/core/tokens';
import { changeMode } from '#/shell/changeMode';
import { worksOffline } from '#/transport/network/connection';
import { ActionButton } from '#/widgets/buttons/ActionButton';

/** The button that switches between online and offline mode. */
export const OfflineChangeRowItemView = () => (
  <View style={styles.row}>
    <ActionButton
      text={worksOffline() ? t('切换到在线模式') : t('切换到离线模式')}
      isDisabled={() => false}
      onPress={changeMode}
    />
  </View>
);

const styles = StyleSheet.create({ row: { padding: space.settings } });
