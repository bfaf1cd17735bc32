/*
 * Two placeholder pages, for subscriptions and tasks, which load nothing and show the no-data view
 * under a header. Both hand their props to one shared component and differ only in the title and
 * the type of the view.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { type NoDataType, NoDataView } from '#/widgets/NoDataView';

interface Props {
  navigation: MenuNavigation;
}

const EmptyPage = ({ navigation, title, type }: Props & { title: string; type: NoDataType }) => (
  <View style={styles.page}>
    <PageHeader title={title} left={<BarItems top navigation={navigation} />} />
    <NoDataView type={type} />
  </View>
);

/**
 * Title and type come after the spread, so that the props can't replace them.
 */
export const SubscribesPage = (props: Props) => (
  <EmptyPage {...props} title={t('订阅')} type={NoDataView.TYPE_NO_DATA_SUBSCRIBE} />
);

export const MissionsPage = (props: Props) => (
  <EmptyPage {...props} title={t('任务')} type={NoDataView.TYPE_NO_DATA_TASK} />
);

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
