/*
 * Shows a single list of quality problems, narrowed by what the calling page passes in `item`: a
 * state, a filter, a checkpoint or a mix of them. The type is fixed, so this page has no tabs or
 * choice of type.
 */
import { BillListView } from '#/bills/list';
import { BillsPage } from '#/bills/pages';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { ModelUpdateNoticeBar } from '#/preview/ModelUpdateNoticeBar';
import type { BillFilter } from '#/services/bills';
import type { CheckpointParams } from '../module/CheckpointTab';
import { quality } from '../settings/quality';

interface Props {
  navigation: Navigator;
  route: { params?: { item?: Partial<CheckpointParams> & { qcState?: string; filter?: BillFilter } } };
}

/** The bills behind a number in a chart. */
export default function QualitySinglePage({ navigation, route }: Props) {
  // Each part is optional. Without parameters all four values are undefined, and the list gets no
  // restriction from here.
  const { qcState, filter, qualityCheckpointId, qualityCheckpointName } = route.params?.item ?? {};
  return (
    <BillsPage feature={quality} navigation={navigation} title={t('质检问题1')} type="inspection">
      <ModelUpdateNoticeBar />
      <BillListView
        feature={quality}
        {...{ qcState, filter }}
        checkpointId={qualityCheckpointId}
        checkpointName={qualityCheckpointName}
      />
    </BillsPage>
  );
}
