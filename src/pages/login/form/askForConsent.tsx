/*
 * Shows a dialog that asks for consent to the privacy policy and reports the answer through
 * callbacks. The message is one text with a link inside, so the policy can be opened before the
 * user answers. Only the agree button reports back, while the close button carries no handler.
 */
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

const title = '欢迎使用【{slot1}】';
const before =
  'APP将为您提供澄衡项目管理能力、有效利用BIM解决项目管理问题等功能。在您使用时，需要连接数据网络或WLAN网络、读写设备上的照片及文件、获取位置信息。我们非常重视您的隐私保护和个人信息保护。在您使用【{slot1}】App前，请认真阅读';
const after = '全部条款，您同意并接受全部条款后再开始使用我们的服务。';

/**
 * The text is translated with its slot still in it, so the lookup key doesn't depend on the app's
 * name.
 */
const withName = (text: string) => t(text).replaceAll('{slot1}', BASE_CONFIG.APP_NAME);

interface Answers {
  onShowPolicy: () => void;
  onAgree: () => void;
}

/** Asks new users to accept the privacy policy before they enter anything. */
export const askForConsent = ({ onShowPolicy, onAgree }: Answers): void => {
  const { style_tip, style_close } = ActionModal.buttonStyles();
  // The dialog is closed first, so that it doesn't stay on top of the policy.
  const showPolicy = () => {
    ActionModal.close();
    onShowPolicy();
  };
  ActionModal.alertView(
    withName(title),
    <AppText style={{ fontSize: font.body }}>
      {withName(before)}
      <AppText role="link" style={{ color: AppTheme.primaryColor }} onPress={showPolicy}>
        {t('《隐私政策》')}
      </AppText>
      {t(after)}
    </AppText>,
    [
      { text: t('关闭'), style: style_close },
      { text: t('同意'), style: [style_tip, { color: AppTheme.primaryColor }], onPress: onAgree },
    ],
  );
};
