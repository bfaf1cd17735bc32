import { type Ref, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/Toast';

export interface TextLengthCounterHandle {
  /** Tells the new text, without another drawing of the page that holds the field. */
  onContentChange: (text?: string | null) => void;
}

interface Props {
  ref?: Ref<TextLengthCounterHandle>;
  limitCount?: number;
  /** Counted at the start. */
  defaultValue?: string | null;
}

/** From here on the count warns. */
const NEAR = 20;

/** Says below a field how much of it is used. */
export function TextLengthCounterView({ ref, limitCount = 255, defaultValue }: Props) {
  const [count, setCount] = useState(defaultValue?.length ?? 0);
  useImperativeHandle(ref, () => ({
    onContentChange: (text) => {
      const length = text?.length ?? 0;
      if (limitCount && count <= limitCount && length > limitCount) {
        Toast.info(t('内容超出长度{{limitCount}}限制', { limitCount }));
      }
      setCount(length);
    },
  }));
  const tint = limitCount - count < NEAR ? color.errorText : AppTheme.labelTextActionColor;
  return (
    <View style={styles.line}>
      <AppText style={[styles.text, { color: tint }]}>
        {count}
        <AppText style={[styles.text, styles.limit]}>{`/${limitCount}`}</AppText>
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { paddingHorizontal: space.row, paddingBottom: 8, alignItems: 'flex-end', backgroundColor: color.row },
  text: { fontSize: font.note },
  limit: { color: color.hint },
});
