import { StandardView } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { HazardItem } from '#/services/bills';
import { getSafetyLurkingPerilItem } from '#/services/safety';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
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
    <Page navigation={navigation} title={t(hazardItemTitle(inspectionType))}>
      <StandardView
        facts={[
          [t('编码'), item.code],
          [t('检查项'), item.name],
          [t(hazardTypeTitle(inspectionType)), item.type],
        ]}
        standard={item}
        showsAll
        guide={item.detail}
      />
    </Page>
  );
}
