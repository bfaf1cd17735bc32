/*
 * Shows the privacy policy as a page of its own, with the app's header above a frame that loads
 * the text from the server. The edition decides both the title and the path of the text.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/BarItems';
import { PolicyFrame } from './PolicyFrame';

/** The privacy policy, as the server words it. */
export default function ShowPrivatePage({ navigation }: StackScreenProps<{ ShowPrivatePage: undefined }>) {
  // An empty title from the edition falls back to the general one.
  return (
    <View style={styles.page}>
      <PageHeader title={t(EditionConfig.getPrivatePageTitle() || '隐私政策')} onBack={navigation.goBack} />
      <PolicyFrame url={`${BASE_URL}/${EditionConfig.getPrivateHtmlPath()}`} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
