/*
 * Shows a sheet with the places a chart's picture can go to, and passes the picture to the one the
 * user taps. The list of targets is built once, when the module loads: the album first, then an
 * entry for each of the `pictureWays`. Names stay untranslated in that list and go through `t`
 * only when a row is drawn.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { pictureWays } from '#/platform/share';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import { saveChart, sendChart } from './chartImage';

interface Target {
  name: string;
  icon: string;
  /**
   * Both senders catch their own errors and show a toast, so the caller needs no error handling.
   */
  send: (image: string) => Promise<void>;
}

/**
 * The keys are the values of `pictureWays`. A new way needs an entry here, or its row has neither
 * name nor icon.
 */
const messengers = {
  wechat: { name: '微信', icon: 'icon_share_wechat' },
  qq: { name: 'QQ', icon: 'icon_share_qq' },
};

const targets: Target[] = [
  { name: '保存至相册', icon: 'icon_share_album', send: saveChart },
  ...pictureWays.map((way) => ({ ...messengers[way], send: (image: string) => sendChart(way, image) })),
];

const ShareTargets = ({ image }: { image: string }) => (
  <>
    <SheetTitle title={t('分享')} onClose={QRNActionSheet.close} />
    <View style={styles.targets}>
      {targets.map(({ name, icon, send }) => (
        <Pressable
          key={name}
          role="button"
          style={({ pressed }) => [styles.target, pressed && styles.pressed]}
          onPress={() => {
            // The sheet closes at once and does not wait for the picture to be written or sent.
            QRNActionSheet.close();
            void send(image);
          }}
        >
          <Image source={loadIcon(icon)} style={styles.icon} resizeMode="contain" />
          <AppText style={styles.name}>{t(name)}</AppText>
        </Pressable>
      ))}
    </View>
  </>
);

/** Asks the user where to send the picture of a chart. */
export const share = (image: string) => QRNActionSheet.show(<ShareTargets image={image} />, t('分享'));

const styles = StyleSheet.create({
  targets: { flexDirection: 'row', padding: 16 },
  target: { width: 80, alignItems: 'center', gap: 8 },
  pressed: { opacity: 0.5 },
  icon: { width: 60, height: 60 },
  name: { color: color.text, fontSize: font.note },
});
