/*
 * Draws a tick, a message and, at the bottom of the page, a button that leaves the flow through
 * the session's goBack. The page keeps no state of its own: the message and the navigator come
 * from its caller.
 */
import { memo, type ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /**
   * A string gets the page's own text style. Any other node is drawn as it is and has to bring its
   * own styling.
   */
  message: ReactNode;
  navigation: MaybeNavigator;
}

/** The last page of a flow that was successful. */
export const ResultView = memo(function ResultView({ message, navigation }: Props) {
  // Read while rendering, since the style sheet below is built only once, when the module loads.
  // Because of memo, a changed theme colour shows only at the next render.
  const ground = { backgroundColor: AppTheme.primaryColor, borderColor: AppTheme.primaryColor };
  return (
    <View style={styles.view}>
      <Image source={loadIcon('icon_success')} style={styles.tick} tintColor={color.good} resizeMode="contain" />
      {typeof message === 'string' ? <AppText style={styles.message}>{message}</AppText> : message}
      <View style={styles.fill} />
      <StatusActionButton
        text={t('完成')}
        noShadow
        textStyle={styles.buttonText}
        style={[styles.button, ground]}
        onClick={() => storage.goBack(navigation, null)}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  view: { flex: 1, alignItems: 'center', backgroundColor: color.white },
  tick: { width: 60, height: 60, marginTop: 60, marginBottom: 20 },
  message: { paddingHorizontal: 20, color: color.black, fontSize: font.title, textAlign: 'center' },
  fill: { flex: 1 },
  button: { alignSelf: 'stretch', height: size.button, marginHorizontal: 40, marginBottom: 25 },
  buttonText: { color: color.white },
});
