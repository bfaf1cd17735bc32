import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { PageHeader } from '#/widgets/header/PageHeader';
import { SectionDoubleItemView } from '#/widgets/menuItems/SectionDoubleItemView';
import { gotoInspectionFormListPage } from '../forms';

/** Two tiles that open the same forms. */
export default function InspectionFormUserSelectorPage({ navigation }: { navigation: Navigator }) {
  const tile = (key: string) => (
    <SectionDoubleItemView
      key={key}
      title={t('地下室防水层(涂料)见证表极限文字')}
      icon="icon_inspection_form_waterproof"
      onPress={() => gotoInspectionFormListPage(navigation, {})}
    />
  );
  return (
    <View style={styles.page}>
      <PageHeader title={t('停止点见证点')} onBack={() => storage.goBack(navigation)} />
      <View style={styles.tiles}>{['first', 'second'].map(tile)}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#D8D8D8' },
  tiles: { flexDirection: 'row' },
});
