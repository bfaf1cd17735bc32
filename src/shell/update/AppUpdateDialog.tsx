/*
 * Draws the card that offers a release, with a picture, the notes and a button to update. It keeps
 * no state: taps only call onUpdate or onCancel, and the caller closes the card or remembers that
 * a release was skipped. Without onCancel there is no close button.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, lineHeight, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

interface Props {
  /**
   * Shown as plain text, so line breaks have to be in it already. The prompt puts them in place of
   * each "；".
   */
  notes: string;
  /**
   * The card stays open after the tap. The prompt closes it once the update has started, but not
   * if the update is required.
   */
  onUpdate: () => void;
  /** Missing if the user has to update. */
  onCancel?: () => void;
}

/** Shows the changes of a new release. */
export const AppUpdateDialog = ({ notes, onUpdate, onCancel }: Props) => (
  <View style={styles.card}>
    <Image source={loadIcon('icon_update_tip_header')} style={styles.picture} resizeMode="cover" />
    {onCancel && (
      <TouchTarget reach={10} role="button" aria-label={t('关闭')} style={styles.close} onPress={onCancel}>
        <Image source={loadIcon('icon_close_circle_white')} style={styles.cross} />
      </TouchTarget>
    )}
    <AppText role="heading" style={styles.heading}>
      {t('更新内容:')}
    </AppText>
    <ScrollView style={styles.notes}>
      <AppText style={styles.text}>{notes}</AppText>
    </ScrollView>
    <Pressable role="button" style={({ pressed }) => pressed && styles.pressed} onPress={onUpdate}>
      <LinearGradient colors={['#00A1F9', '#006CF2']} start={[0, 0]} end={[1, 0]} style={styles.button}>
        <AppText style={styles.buttonText}>{t('立即更新')}</AppText>
      </LinearGradient>
    </Pressable>
  </View>
);

/**
 * At full height, 454 less 196 for the picture and 20 for the padding leaves 238 for the heading,
 * the notes and the button. On a small screen the picture can shrink, and the notes scroll in
 * whatever height remains.
 */
const styles = StyleSheet.create({
  card: {
    width: 311,
    height: 454,
    maxWidth: '100%',
    maxHeight: '100%',
    paddingBottom: 20,
    borderRadius: radius.settingsCard,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
  picture: { width: '100%', height: 196, flexShrink: 1 },
  close: { position: 'absolute', top: 12, right: 12 },
  cross: { width: 24, height: 24 },
  heading: { marginHorizontal: 24, marginTop: 16, fontSize: font.title, fontWeight: 'bold' },
  notes: { flex: 1, marginHorizontal: 24, marginVertical: 8 },
  text: { fontSize: font.body, lineHeight: lineHeight(font.body), color: color.textSecond },
  button: {
    minHeight: size.target,
    marginHorizontal: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: size.target / 2,
  },
  buttonText: { color: color.white, fontSize: font.value },
  pressed: { opacity: 0.7 },
});
