import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, radius } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { WebPage, type WebPageMessage } from '#/platform/window/WebPage';
import { loginSettings } from '#/services/account/loginSettings';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { captchaPage } from './captchaPage';

const ask = (): Promise<string | undefined> =>
  new Promise((answer) => {
    const hear = ({ data }: WebPageMessage) => {
      const { validate, failed }: { validate?: string; failed?: boolean } = JSON.parse(data);
      if (failed) Toast.info(t('加载失败'));
      answer(validate);
      closeOverlay(sheet);
    };
    const sheet = openOverlay(
      <View style={styles.card}>
        <WebPage source={{ html: captchaPage(loginSettings.captchaId) }} label={t('滑动验证')} isOwn onMessage={hear} />
      </View>,
      { modal: true, label: t('滑动验证'), onClose: () => answer(undefined) },
    );
  });

/** The captcha of an outside service: a picture with a piece to slide into place. Phones have it whose build names an id. */
export const sliderCaptcha: {
  /** Resolves to what the server needs as proof; to nothing when the user gives up. */
  show?: () => Promise<string | undefined>;
} = { show: platformName !== 'web' && loginSettings.captchaId ? ask : undefined };

const styles = StyleSheet.create({
  card: {
    width: 320,
    maxWidth: '100%',
    height: 300,
    borderRadius: radius.card,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
});
