import type { ReactNode } from 'react';
import {
  type GestureResponderEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { color, radius } from '#/core/tokens';
import { AppText } from '../AppText';
import { buttonStyles, closeAction, type DialogAction } from './actions';
import { DialogButtons } from './DialogButtons';

/** The white card of a dialog. On phones, it has wide margins. */
export function DialogCard({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { width } = useWindowDimensions();
  return <View style={[styles.card, { width: Math.min(width - 64, 360) }, style]}>{children}</View>;
}

interface Props {
  title?: ReactNode;
  message?: ReactNode;
  actions?: DialogAction[] | null;
  /** Stacks the buttons if there are more than two. */
  vertical?: boolean;
  /** Shown instead of the message. */
  content?: ReactNode;
  /** Shown instead of the title. */
  header?: ReactNode;
  style?: StyleProp<ViewStyle>;
  onAction: (action: DialogAction, event: GestureResponderEvent) => void;
}

export function DialogBox({ title, message, actions, vertical, content, header, style, onAction }: Props) {
  const buttons = actions?.length ? actions : [closeAction()];
  return (
    <DialogCard style={style}>
      {header ?? (!!title && <AppText style={[buttonStyles().style_title, styles.title]}>{title}</AppText>)}
      <ScrollView style={styles.body} keyboardShouldPersistTaps="handled">
        {message ? <AppText style={[buttonStyles().style_message, styles.message]}>{message}</AppText> : content}
      </ScrollView>
      <DialogButtons
        actions={buttons}
        stacked={!!vertical && buttons.length > 2}
        style={!content && styles.afterText}
        onPress={onAction}
      />
    </DialogCard>
  );
}

const styles = StyleSheet.create({
  card: { flexShrink: 1, borderRadius: radius.settingsCard, backgroundColor: color.white, overflow: 'hidden' },
  title: { paddingHorizontal: 20, paddingTop: 22, textAlign: 'center' },
  body: { flexGrow: 0, flexShrink: 1 },
  // Centres a single line. Several lines are aligned on the left.
  message: { alignSelf: 'center', paddingHorizontal: 20, paddingTop: 12 },
  afterText: { marginTop: 22 },
});
