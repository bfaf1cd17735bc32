import { ScrollView, StyleSheet, View } from 'react-native';
import { color, font, space } from '#/core/tokens';
import { AppText } from '../../widgets/AppText';
import { allSections } from './allSections';

/** Every widget in its states, for looking at them side by side. Only a test client opens it. */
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
