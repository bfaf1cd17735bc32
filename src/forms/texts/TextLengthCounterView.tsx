/*
 * Shows how many characters a text uses of its limit, and raises a toast when the text grows past
 * it. The count comes from the text on each render, while a ref holds the count of the previous
 * effect run, so that the effect can tell a crossing from a text that was already too long.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';

/** The counter changes its colour when fewer characters than this are left. */
const NEAR = 20;

/** The number of characters used, shown below a text field. */
export function TextLengthCounterView({ text, limitCount = 255 }: { text?: string | null; limitCount?: number }) {
  const count = text?.length ?? 0;
  const before = useRef(count);
  useEffect(() => {
    // With a limit of 255, going from 255 to 256 shows the toast, but 256 to 257 doesn't. A text
    // that is too long at mount stays silent, because the ref starts with its own count.
    if (before.current <= limitCount && count > limitCount) {
      Toast.info(t('内容超出长度{{limitCount}}限制', { limitCount }));
    }
    before.current = count;
  }, [count, limitCount]);
  // With a limit of 255, the colour changes at 236 characters, when 19 are left; at 235 it is
  // still the normal one.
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
