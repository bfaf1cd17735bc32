import { StyleSheet } from 'react-native';
import { font, lineHeight, space, stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** A notice above a record that explains why it cannot be processed now. Shows nothing without a text. */
export const Notice = ({ text }: { text?: string }) =>
  text ? (
    <AppText role="alert" style={styles.notice}>
      {text}
    </AppText>
  ) : null;

const styles = StyleSheet.create({
  notice: {
    marginBottom: 10,
    paddingHorizontal: space.row,
    paddingVertical: 14,
    color: stateTag.waiting.text,
    backgroundColor: stateTag.waiting.ground,
    fontSize: font.value,
    lineHeight: lineHeight(font.value),
  },
});
