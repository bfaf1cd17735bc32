import { StyleSheet } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** A heading above the details of a record. */
export const InfoHeading = ({ text }: { text: string }) => (
  <AppText role="heading" aria-level={2} style={styles.title}>
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  title: {
    minHeight: size.target,
    paddingTop: 12,
    paddingHorizontal: space.row,
    color: color.text,
    fontSize: font.title,
    fontWeight: 'bold',
  },
});
