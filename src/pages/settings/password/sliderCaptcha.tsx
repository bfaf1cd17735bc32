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
    const receive = ({ data }: WebPageMessage) => {
      const { validate, failed }: { validate?: string; failed?: boolean } = JSON.parse(data);
      if (failed) Toast.info(t('加载失败'));
      answer(validate);
      closeOverlay(sheet);
    };
    const sheet = openOverlay(
      <View style={styles.card}>
        <WebPage
          source={{ html: captchaPage(loginSettings.captchaId) }}
          label={t('滑动验证')}
          isOwn
          onMessage={receive}
        />
      </View>,
      { label: t('滑动验证'), onClose: () => answer(undefined) },
    );
  });

/** The sliding puzzle of an external captcha service. It is only available on phones, if the build has a captcha id. */
export const sliderCaptcha: {
  /** Resolves to the proof for the server, or to undefined if the user cancels. */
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
