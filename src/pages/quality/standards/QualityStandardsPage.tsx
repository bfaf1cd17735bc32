/*
 * Shows what a checkpoint requires, in one of two ways. With an id, the checkpoints are loaded and
 * the matching record supplies the standard and the guide. Without one, the `requirement` from the
 * route is shown directly and nothing is loaded here.
 */
import { type BillType, type CheckpointConfig, loadCheckpoints, StandardView } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { PendingView } from '#/transport/network/PendingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';

interface Params {
  qualityCheckpointId?: Id;
  qualityCheckpointName?: string;
  /** Instructions for a check without a catalogue entry. */
  requirement?: string;
  qualityType?: BillType;
  config?: CheckpointConfig;
}

interface Props {
  navigation: Navigator;
  route: { params?: Params };
}

function StandardOfCheckpoint({ id, params }: { id: Id; params: Params }) {
  const { qualityType, config } = params;
  const list = useRecords({
    // The id stands after the spread, so it wins over a `checkpointId` in `config`.
    load: () => loadCheckpoints(qualityType, { ...config, checkpointId: id }),
    query: null,
  });
  // This covers both waiting and failure, as the error and the retry go to the same view.
  if (!list.page) return <PendingView error={list.error} onRetry={list.retry} />;
  // If no record matches, the view gets neither a standard nor a guide.
  const item = list.records.find((one) => sameId(one.id, id));
  return <StandardView standard={item} guide={item?.requirement} />;
}

/** The standards for the checks of an item, and the values that a new bill takes from them. */
export default function QualityStandardsPage({ navigation, route }: Props) {
  const { params = {} } = route;
  const { qualityCheckpointId: id, qualityCheckpointName, requirement } = params;
  return (
    <Page navigation={navigation} title={qualityCheckpointName || t('检查要求')}>
      {id ? <StandardOfCheckpoint {...{ id, params }} /> : <StandardView guide={requirement} />}
    </Page>
  );
}
