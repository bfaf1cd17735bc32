import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { StandardView } from '#/pages/common/checkpoints';
import type { HazardItem } from '#/services/bills';
import { getSafetyLurkingPerilItem } from '#/services/safety';
import { PageHeader } from '#/widgets/header/PageHeader';
import { useRecords } from '#/widgets/lists/useRecords';
import { hazardItemTitle, hazardTypeTitle } from '../settings/safety';

interface Props {
  navigation: Navigator;
  route: { params: HazardItem & { inspectionType?: string; service?: string } };
}

/** What the checks of an item follow, and what a bill for it starts from. */
export default function SafetyStandardsPage({ navigation, route }: Props) {
  const { inspectionType, service, ...given } = route.params;
  // A stored bill may hold no more than the item's name.
  const { records } = useRecords({
    load: async (): Promise<HazardItem[]> => {
      const item = given.code || !given.id ? undefined : await getSafetyLurkingPerilItem(given.id, service);
      return item ? [item] : [];
    },
    query: null,
  });
  const item = records[0] ?? given;
  return (
    <View style={styles.page}>
      <PageHeader title={t(hazardItemTitle(inspectionType))} onBack={() => storage.goBack(navigation)} />
      <StandardView
        facts={[
          [t('编码'), item.code],
          [t('检查项'), item.name],
          [t(hazardTypeTitle(inspectionType)), item.type],
        ]}
        standard={item}
        guide={item.detail}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
