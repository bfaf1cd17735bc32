import type { ReactNode } from 'react';
import {
  type GestureResponderEvent,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { color, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { buttonStyles, closeAction, type DialogAction } from './actions';

/** The white card of a dialog, as wide as its text needs. */
export function DialogCard({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { width } = useWindowDimensions();
  return <View style={[styles.card, { width: Math.min(width - 64, 360) }, style]}>{children}</View>;
}

interface Props {
  title?: ReactNode;
  message?: ReactNode;
  actions?: DialogAction[] | null;
  /** Stacks more than two buttons. */
  vertical?: boolean;
  /** Stands in place of the message. */
  content?: ReactNode;
  /** Stands in place of the title. */
  header?: ReactNode;
  style?: StyleProp<ViewStyle>;
  onAction: (action: DialogAction, event: GestureResponderEvent) => void;
}

export function DialogBox({ title, message, actions, vertical, content, header, style, onAction }: Props) {
  const buttons = actions?.length ? actions : [closeAction()];
  const stacked = !!vertical && buttons.length > 2;
  const share = `${Math.floor(100 / buttons.length)}%` as const;
  return (
    <DialogCard style={style}>
      {header ?? (!!title && <AppText style={[buttonStyles().style_title, styles.title]}>{title}</AppText>)}
      <ScrollView style={styles.body} contentContainerStyle={styles.bodyContent} keyboardShouldPersistTaps="handled">
        {message ? <AppText style={[buttonStyles().style_message, styles.message]}>{message}</AppText> : content}
      </ScrollView>
      <View style={[stacked ? styles.stack : styles.buttons, !content && styles.afterText]}>
        {buttons.map((action, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an open dialog do not change
            key={index}
            role="button"
            style={({ pressed }) => [
              styles.button,
              stacked ? styles.stackedButton : { width: share, flexGrow: 1 },
              !stacked && index > 0 && styles.besideButton,
              pressed && styles.pressed,
            ]}
            onPress={(event) => onAction(action, event)}
          >
            <AppText style={[styles.buttonText, action.style]}>{action.text}</AppText>
          </Pressable>
        ))}
      </View>
    </DialogCard>
  );
}

const rule = { borderColor: color.lineDay };
const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    maxHeight: '92%',
    borderRadius: radius.settingsCard,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
  title: { paddingHorizontal: 20, paddingTop: 22, textAlign: 'center' },
  body: { flexGrow: 0, flexShrink: 1 },
  bodyContent: { flexGrow: 1 },
  message: { paddingHorizontal: 20, paddingTop: 12, textAlign: 'center' },
  afterText: { marginTop: 22 },
  buttons: { ...rule, flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  stack: { ...rule },
  button: {
    minHeight: size.dialogButton,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    paddingVertical: 10,
  },
  besideButton: { ...rule, borderLeftWidth: StyleSheet.hairlineWidth },
  stackedButton: { ...rule, width: '100%', borderTopWidth: StyleSheet.hairlineWidth },
  buttonText: { textAlign: 'center' },
  pressed: { backgroundColor: color.line },
});
