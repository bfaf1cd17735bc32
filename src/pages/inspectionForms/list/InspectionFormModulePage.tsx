import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { type FormType, getInspectionFormTypes } from '#/services/inspectionForms';
import { PageHeader } from '#/widgets/header/PageHeader';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { SectionItemView } from '#/widgets/menuItems/SectionItemView';
import { SectionView } from '#/widgets/menuItems/SectionView';
import { NoDataView } from '#/widgets/NoDataView';
import { gotoInspectionFormListPage } from '../forms';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string } };
}

/** What the tenant has checked by forms, as tiles. */
export default function InspectionFormModulePage({ navigation, route }: Props) {
  const { records, loading, error, retry, reload } = useRecords({
    load: async () => (await getInspectionFormTypes())?.data,
    query: null,
  });
  const tile = (type: FormType) => (
    <SectionItemView
      key={type.id}
      title={type.name}
      icon={type.icon || 'icon_inspection_form_default'}
      onPress={() => gotoInspectionFormListPage(navigation, { item: type })}
    />
  );
  const content = () => {
    if (records.length) return <SectionView>{records.map(tile)}</SectionView>;
    if (loading !== undefined) return <LoadingView />;
    if (error) return <FailedView error={error} onRetry={retry} />;
    return <NoDataView text={t('请联系管理员去web端配置相关信息')} onPress={reload} />;
  };
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={route.params?.title || t('停止检查点')} onBack={() => storage.goBack(navigation)} />
      {content()}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
