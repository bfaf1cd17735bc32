/*
 * Runs the first step of the password reset. The name lives in the parent, so it outlasts this
 * step, while the digits and the picture live here. A submit goes through run, which shows the
 * message that prove returns. The order in prove is fixed: the slider gives a proof, the proof
 * checks the identity, and then the code is requested with the typed digits and the key of the
 * picture.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { forgotCaptchaUrl } from '#/services/account';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { loadIcon } from '#/widgets/icons/icons';
import { TextInputImage, TextInputNormal } from '#/widgets/inputs/TextInputs';
import { Toast } from '#/widgets/overlay/Toast';
import { ResetField } from './ResetField';
import { checkIdentity, sendResetCode } from './resetSteps';
import { StatusLine } from './StatusLine';
import { sliderCaptcha } from './sliderCaptcha';

/**
 * problem is the outcome of the last task given to run. It comes before pictureProblem in the
 * status line.
 */
interface Props {
  userName: string;
  setUserName: (userName: string) => void;
  readOnly?: boolean;
  problem: string;
  /**
   * A returned string is shown as an error, and undefined clears the previous one.
   */
  run: (task: () => Promise<string | undefined>) => Promise<void>;
  /** Called when a code has been sent to the account's phone. */
  onDone: () => void;
}

/** Asks for the account and for two captchas, and requests a code. */
export function AccountStep({ userName, setUserName, readOnly, problem, run, onDone }: Props) {
  const [captcha, setCaptcha] = useState('');
  // The signupKey belongs to this picture and must be sent with the digits read from it, so both
  // are kept in one state.
  const [picture, setPicture] = useState<{ uri: string; signupKey: string } | null>(null);
  const [pictureProblem, setPictureProblem] = useState('');
  const captchaInput = useRef<{ focus(): void }>(null);

  // Runs on mount, on a tap on the picture and after a refused code request. The empty dependency
  // list keeps the function stable, so the effect below loads one picture per mount instead of one
  // per render.
  const loadPicture = useCallback(async () => {
    // The typed digits belong to the previous picture.
    setCaptcha('');
    try {
      const next = await forgotCaptchaUrl();
      setPicture(next);
      // A reply without a picture is treated like a failed request, and a later success removes
      // the message.
      setPictureProblem(next ? '' : '请求出错');
    } catch (error) {
      logError('forgotCaptchaUrl', error);
      setPictureProblem('请求出错');
    }
  }, []);
  useEffect(() => {
    void loadPicture();
  }, [loadPicture]);

  // Three digits are too few and four are enough. The server decides whether they are right.
  const isComplete = !!userName && captcha.length >= 4;

  // Returns a message to show, or undefined if there is none. Undefined does not mean success, as
  // a cancelled slider gives it too. Only onDone moves the wizard on.
  const prove = async (): Promise<string | undefined> => {
    // The button is disabled in this case, but the submit key in the captcha field calls prove
    // directly.
    if (!isComplete) return '请输入有效信息后重试';
    // The slider is optional and has to be set from elsewhere. Without it the user gets a toast
    // and nothing is sent.
    if (!sliderCaptcha.show) {
      Toast.info(t(platformName === 'web' ? 'web端不支持' : '当前版本不支持'));
      return undefined;
    }
    const proof = await sliderCaptcha.show();
    // No proof means there is nothing to check, so the step stays as it is without an error.
    if (!proof) return undefined;
    const stranger = await checkIdentity(proof, userName);
    // The picture has not been used at this point, so it and the typed digits are kept for the
    // next attempt.
    if (stranger) return stranger;
    const refusal = await sendResetCode(userName, captcha, picture?.signupKey ?? '');
    // A refusal fetches a new picture, which also empties the digits. It is not awaited, so the
    // refusal appears at once.
    if (refusal) void loadPicture();
    else onDone();
    return refusal;
  };

  const tip = EditionConfig.forgotPasswordTip();
  return (
    <>
      {!!tip && (
        <View style={styles.tip}>
          <Image source={loadIcon('icon_scroll_news_warning')} style={styles.icon} />
          <AppText style={styles.tipText}>{tip}</AppText>
        </View>
      )}
      <StatusLine text={problem || pictureProblem} />
      <ResetField label={t('账户名')} placeholder={t('请输入账户名称')} filled={!!userName}>
        {(input) => (
          <TextInputNormal
            {...input}
            defaultValue={userName}
            readOnly={readOnly}
            onChangeText={(text) => (text === '\n' ? captchaInput.current?.focus() : setUserName(text))}
          />
        )}
      </ResetField>
      <ResetField label={t('图片验证码')} filled={!!captcha}>
        {(input) => (
          <TextInputImage
            {...input}
            ref={captchaInput}
            value={captcha}
            placeholderTextColor={color.hint}
            imageUrl={picture?.uri}
            onImageClick={() => void loadPicture()}
            onChangeText={(text) => (text === '\n' ? void run(prove) : setCaptcha(text))}
          />
        )}
      </ResetField>
      <ActionButton text={t('下一步')} isDisabled={() => !isComplete} onPress={() => void run(prove)} />
    </>
  );
}

const styles = StyleSheet.create({
  tip: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { width: 18, height: 18 },
  tipText: { flex: 1, fontSize: font.body },
});
