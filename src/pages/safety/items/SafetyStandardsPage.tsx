/*
 * Loads one checked item and shows its standard, or a pending view that offers a retry while there
 * is no record. The route parameters carry the item's own fields side by side with two settings of
 * the page, which are split off first. What remains is both the key for loading and the fallback
 * if loading finds nothing.
 */
import { StandardView } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { HazardItem } from '#/services/bills';
import { getSafetyLurkingPerilItem } from '#/services/safety';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { hazardItemTitle, hazardTypeTitle, safety } from '../settings/safety';

interface Props {
  navigation: Navigator;
  route: { params: Partial<HazardItem> & { inspectionType?: string; service?: string } };
}

/** The standards for the checks of an item, and the values that a new bill takes from them. */
export default function SafetyStandardsPage({ navigation, route }: Props) {
  const { inspectionType, service, ...given } = route.params;
  const {
    record: item,
    error,
    retry,
  } = useRecord({
    load: async (): Promise<Partial<HazardItem>> => {
      // With a code, the given item is taken as complete and no request is made. With an id but no
      // code, the item is fetched, and an empty answer falls back to the given fields. With
      // neither, the given fields are shown as they are.
      const { id, code } = given;
      // A stored bill may contain only the name of the item.
      return (!code && id && (await getSafetyLurkingPerilItem(id, service))) || given;
    },
    query: null,
  });
  return (
    <Page navigation={navigation} title={t(hazardItemTitle(inspectionType))}>
      {item ? (
        <StandardView
          facts={[
            [t('编码'), item.code],
            [t('检查项'), item.name],
            [t(hazardTypeTitle(inspectionType)), item.type],
          ]}
          standard={item}
          showsAll
          levels={safety.config().form.flawLevel}
          guide={item.detail}
        />
      ) : (
        <PendingView error={error} onRetry={retry} />
      )}
    </Page>
  );
}
