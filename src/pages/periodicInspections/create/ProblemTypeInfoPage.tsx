/*
 * Shows a title and a scrollable, selectable text, both taken from the route parameters.
 * ProblemTypePage opens it with the name and information of a checked item or group, and does so
 * just for entries that have information, so nothing is loaded here.
 */
import { ScrollView, StyleSheet } from 'react-native';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, lineHeight } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { params: { title?: string; content?: string } };
}

/** The explanation of a check. */
export default function ProblemTypeInfoPage({ navigation, route: { params } }: Props) {
  return (
    <Page navigation={navigation} title={params.title} isWhite>
      <ScrollView contentContainerStyle={styles.content}>
        <AppText selectable style={styles.text}>
          {params.content}
        </AppText>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.reading, padding: 16 },
  text: { color: color.textSecond, fontSize: font.value, lineHeight: lineHeight(font.value) },
});
