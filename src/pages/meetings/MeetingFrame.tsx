/*
 * Lays out a full-screen page in layers: the picture at the back, an optional text in the middle,
 * and bars with the title and the buttons above them. The caller passes the contents as nodes and
 * keeps the state of the recording; the frame itself holds just whether the bars are shown. The
 * back button and the device's back key both lead to onBack. TopButton is the matching text button
 * for the upper bar.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { Image, Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { useBackKey } from '#/widgets/tabs/useBackKey';

interface Props {
  title: string;
  /** The camera's picture, shown behind everything else. */
  picture?: ReactNode;
  /** Shown in the middle while there is no picture. */
  text?: ReactNode;
  /**
   * Shows the recording mark, which stays visible when the bars are hidden, so the user can still
   * see that recording goes on.
   */
  recording?: boolean;
  /** Shown to the right of the title. */
  topButtons?: ReactNode;
  /**
   * Shown in the lower bar, and hidden together with the upper one.
   */
  buttons?: ReactNode;
  /**
   * Has to do the leaving itself, as the frame does not navigate.
   */
  onBack: () => void;
}

/** The black page of meetings and recordings. A tap on the picture hides or shows the controls over it. */
export function MeetingFrame({ title, picture, text, recording, topButtons, buttons, onBack }: Props) {
  // The device's back key does the same as the button.
  useBackKey(useNavigation(), () => {
    onBack();
    // By the convention of React Native's back handling, true means that the key has been dealt
    // with and the default step back is not taken.
    return true;
  });
  const insets = useSafeAreaInsets();
  const [showBar, setShowBar] = useState(true);
  // Both bars keep 8 points of space beyond the screen's cut-outs: a left inset of 44 gives a
  // padding of 52.
  const sides = { paddingLeft: insets.left + 8, paddingRight: insets.right + 8 };
  return (
    <View style={styles.page}>
      <StatusBar barStyle="light-content" backgroundColor={color.black} />
      <Pressable
        role="button"
        aria-label={showBar ? t('隐藏按钮') : t('显示按钮')}
        style={StyleSheet.absoluteFill}
        onPress={() => setShowBar(!showBar)}
      >
        {picture}
      </Pressable>
      {!!text && <View style={styles.middle}>{text}</View>}
      {showBar && (
        <View style={[styles.top, sides, { paddingTop: insets.top }]}>
          <Pressable role="button" aria-label={t('返回')} style={styles.back} onPress={onBack}>
            <Image source={loadIcon('icon_back_white')} style={styles.icon} />
          </Pressable>
          <AppText role="heading" aria-level={1} numberOfLines={2} style={styles.title}>
            {title}
          </AppText>
          {topButtons}
        </View>
      )}
      {recording && (
        <View role="status" style={[styles.recording, { top: insets.top + 64 }]}>
          <View style={styles.dot} />
          <AppText style={styles.recordingText}>{t('录制中')}</AppText>
        </View>
      )}
      {showBar && <View style={[styles.bottom, sides, { paddingBottom: insets.bottom + 8 }]}>{buttons}</View>}
    </View>
  );
}

/**
 * While disabled, the button takes no presses and is drawn as faintly as a pressed one.
 */
interface TextButtonProps {
  text: string;
  disabled?: boolean;
  /** Draws an outline around the button, to make it stand out. */
  isOutlined?: boolean;
  onPress: () => void;
}

/**
 * Later styles override earlier ones, so the outlined form replaces the red ground with a
 * transparent one, and the faint style then dims either form.
 */
export const TopButton = ({ text, disabled, isOutlined, onPress }: TextButtonProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    style={({ pressed }) => [styles.topButton, isOutlined && styles.final, (pressed || disabled) && styles.faint]}
    onPress={onPress}
  >
    <AppText style={styles.topText}>{text}</AppText>
  </Pressable>
);

/**
 * Half transparent, so the picture can be seen through the bars and the recording mark.
 */
const ground = 'rgba(0, 0, 0, 0.5)';
const red = '#D43C3A';

/**
 * The bars and the recording mark are positioned absolutely, so showing or hiding them does not
 * resize the picture. The middle layer covers the whole page, but 'box-none' lets taps beside its
 * content through to the picture below, which switches the bars.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  top: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: size.header,
    backgroundColor: ground,
  },
  back: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 24, height: 24 },
  title: { flex: 1, fontSize: font.title, color: color.white },
  topButton: {
    minWidth: 64,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: size.target / 2,
    backgroundColor: red,
  },
  final: { borderWidth: 1, borderColor: color.white, backgroundColor: 'transparent' },
  topText: { fontSize: font.value, color: color.white },
  faint: { opacity: 0.4 },
  recording: {
    position: 'absolute',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 12,
    backgroundColor: ground,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: red },
  recordingText: { fontSize: font.value, color: color.white },
  bottom: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 8,
    paddingTop: 8,
    backgroundColor: ground,
  },
});
