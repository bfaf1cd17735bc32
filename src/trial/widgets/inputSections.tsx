/*
 * Shows the buttons and the text inputs in their normal, disabled, error and read-only states.
 * Button presses end in the same short toast. In the input section, one phone number and one focus
 * flag live in state and drive the first floating field, while the SMS code field receives the
 * same number. The remaining inputs discard what is typed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { AppText } from '../../widgets/AppText';
import { ActionButton } from '../../widgets/buttons/ActionButton';
import { StatusActionButton } from '../../widgets/buttons/StatusActionButton';
import { FloatingField } from '../../widgets/inputs/FloatingField';
import {
  styles as inputStyles,
  TextInputImage,
  TextInputNormal,
  TextInputPassword,
  TextInputSmsCode,
} from '../../widgets/inputs/TextInputs';
import { Toast } from '../../widgets/overlay/Toast';
import { RequiredStarView } from '../../widgets/RequiredStarView';
import type { GallerySection } from './section';

/**
 * Long enough to test wrapping or cutting, both in a large button and in one with a fixed height
 * of 44.
 */
const longText = '三层梁底露筋，请责任单位在规定期限内完成整改并上传整改后的照片';
const pressed = () => Toast.info('已按下', 1);

/**
 * ActionButton takes isDisabled as a function, whereas StatusActionButton takes a plain disabled
 * flag. The last small button has no onClick, which shows it as a mere label.
 */
const Buttons = () => (
  <View style={styles.column}>
    <ActionButton text="登 录" isDisabled={() => false} onPress={pressed} />
    <ActionButton text="下一步" isDisabled={() => true} onPress={pressed} />
    <ActionButton text={longText} isDisabled={() => false} onPress={pressed} />
    <View style={styles.row}>
      <StatusActionButton text="整改" onClick={pressed} />
      <StatusActionButton text="复查" noShadow onClick={pressed} style={{ borderColor: AppTheme.btnPrimaryColor }} />
      <StatusActionButton
        text="提交"
        color="#fff"
        onClick={pressed}
        style={{ backgroundColor: AppTheme.primaryColor }}
      />
      <StatusActionButton text="禁用" disabled onClick={pressed} />
      <StatusActionButton text="标签" />
    </View>
    <StatusActionButton text={longText} onClick={pressed} style={{ height: 44 }} />
  </View>
);

/**
 * Stands in where a change handler is passed but the sample has no use for the text.
 */
const ignore = () => undefined;

/**
 * The first field shows how FloatingField is driven from outside: focus and blur set focused, and
 * filled is true while phone is not empty. Clearing the text therefore turns filled off. A change
 * that consists of a single line break is skipped, so it never replaces the number. The second
 * field fixes both flags to false to show the error state of an empty field.
 */
function Inputs() {
  // Used twice: as the first field's starting text and as the phone given to the SMS code field,
  // so an edit in the first reaches the second.
  const [phone, setPhone] = useState('13800000001');
  const [focused, setFocused] = useState(false);
  return (
    <View>
      <FloatingField label="账户名" focused={focused} filled={phone !== ''}>
        <View style={inputStyles.style_input}>
          <TextInputNormal
            placeholder=""
            defaultValue={phone}
            onChangeText={(text) => text !== '\n' && setPhone(text)}
            onFocus={() => setFocused(true)}
            onBlur={() => setFocused(false)}
          />
        </View>
      </FloatingField>
      <FloatingField label="未填写" focused={false} filled={false} error>
        <View style={inputStyles.style_input}>
          <TextInputNormal placeholder="" onChangeText={ignore} />
        </View>
      </FloatingField>
      <View style={inputStyles.style_input}>
        <TextInputPassword placeholder="请输入密码" value="demo1234" onChangeText={ignore} />
      </View>
      <View style={inputStyles.style_input}>
        <TextInputSmsCode placeholder="请输入验证码" phone={phone} onChangeText={ignore} sendSms={pressed} />
      </View>
      <View style={inputStyles.style_input}>
        <TextInputImage
          placeholder="图片验证码"
          placeholderTextColor="#667085"
          onChangeText={ignore}
          onImageClick={pressed}
        />
      </View>
      <View style={inputStyles.style_input}>
        <TextInputNormal placeholder="只读" defaultValue="只读" readOnly onChangeText={ignore} />
      </View>
      <RequiredStarView showStar>
        <AppText style={styles.required}>{t('必填项')}</AppText>
      </RequiredStarView>
    </View>
  );
}

export const inputSections: GallerySection[] = [
  { title: '按钮', Content: Buttons },
  { title: '输入框', Content: Inputs },
];

/**
 * In required, paddingVertical wins over padding, which leaves 20 at the sides and 16 above and
 * below.
 */
const styles = StyleSheet.create({
  column: { gap: 12, alignItems: 'stretch' },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  required: { padding: 20, paddingVertical: 16, fontSize: 17 },
});
