/*
 * Draws a strip of icons that scrolls sideways, with one button for each way that shareWays()
 * returns, in that order. A tap goes through useOneAtATime to onPick, whose promise shows how long
 * the sending takes.
 */
import { Image, Pressable, ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { type ShareWay, shareWays } from '#/platform/share';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { useOneAtATime } from '#/widgets/useOneAtATime';

/**
 * The Record type makes the compiler demand an entry for each ShareWay, so a new way can't be
 * added without a name and an icon. The names are translation keys and go through t only during
 * rendering.
 */
const faces: Record<ShareWay, [name: string, icon: string]> = {
  wechat: ['微信', 'icon_share_wechat'],
  qq: ['QQ', 'icon_share_qq'],
  email: ['邮箱', 'icon_share_email'],
  link: ['链接', 'icon_share_link'],
  more: ['更多', 'icon_share_more'],
};

/** The ways to share a link that this device supports. */
export function ShareTargets({ onPick }: { onPick: (way: ShareWay) => Promise<void> }) {
  // The link may take a while on a slow network. Another tap would send it twice.
  const pick = useOneAtATime(onPick);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.ways}
    >
      {shareWays().map((way) => {
        const [name, icon] = faces[way];
        return (
          <Pressable
            key={way}
            role="button"
            style={({ pressed }) => [styles.way, pressed && styles.pressed]}
            onPress={() => void pick(way)}
          >
            <Image source={loadIcon(icon)} style={styles.icon} resizeMode="contain" />
            <AppText style={styles.name}>{t(name)}</AppText>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * A ScrollView grows to fill its parent by default. flexGrow: 0 keeps this strip as high as its
 * buttons.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  ways: { paddingHorizontal: 8, paddingVertical: 16 },
  way: { width: 76, alignItems: 'center', gap: 10 },
  pressed: { opacity: 0.5 },
  icon: { width: 48, height: 48 },
  name: { color: color.text, fontSize: font.note },
});
