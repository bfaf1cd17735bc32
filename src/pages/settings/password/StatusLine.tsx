import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** The last error message. The line keeps its height while it is empty. */
export const StatusLine = ({ text }: { text: string }) => (
  <AppText role="status" style={styles.text}>
    {text && t(text)}
  </AppText>
);

const styles = StyleSheet.create({
  text: { minHeight: 20, color: color.errorText, fontSize: font.body },
});
