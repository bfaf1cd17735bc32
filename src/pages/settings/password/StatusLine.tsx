import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** What went wrong last; it keeps its place while there is nothing to say. */
export const StatusLine = ({ text }: { text: string }) => (
  <AppText role="status" style={styles.text}>
    {text && t(text)}
  </AppText>
);

const styles = StyleSheet.create({
  text: { minHeight: 20, color: color.errorText, fontSize: font.body },
});
