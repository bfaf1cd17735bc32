/*
 * Shows the measurement list in its "history" state for the id in the route's filter, with
 * read-only cards that offer no actions and don't open bills still to be continued.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { Page } from '#/widgets/Page';
import { MeasurementListView } from './MeasurementListView';

interface Props {
  navigation: Navigator;
  route: { params: { filter: { id: Id } } };
}

/** Earlier measurements of the same place. */
export default function MeasurementListHistoryPage({ navigation, route }: Props) {
  return (
    <Page navigation={navigation} title={t('历史记录')}>
      <MeasurementListView qcState="history" filter={route.params.filter} readonly />
    </Page>
  );
}
