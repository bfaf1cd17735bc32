/*
 * Draws the gallery as one scrolling column, in the order of allSections, with a heading above
 * each section's live content. The title is also the React key, so two sections must not share
 * one. Taps that a child handles still reach it while the keyboard is open.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { color, font, space } from '#/core/tokens';
import { AppText } from '../../widgets/AppText';
import { allSections } from './allSections';

/** All widgets in their different states, side by side. Only available in a client for tests. */
export default function WidgetGallery() {
  return (
    <ScrollView style={styles.page} keyboardShouldPersistTaps="handled">
      {allSections.map(({ title, Content }) => (
        <View key={title}>
          <AppText role="heading" style={styles.title}>
            {title}
          </AppText>
          <View style={styles.section}>
            <Content />
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  title: { padding: space.settings, paddingBottom: 8, fontSize: font.body, color: color.textSecond },
  section: { padding: space.settings, backgroundColor: color.row },
});
