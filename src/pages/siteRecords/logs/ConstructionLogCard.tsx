import { formatDate } from '#/core/date';
import { type MaybeNavigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/pages/common/records';
import type { ConstructionLog } from '#/services/constructionLogs';
import { isOpen, stateOf, titleOf } from './log';

interface Props {
  record: ConstructionLog;
  navigation?: MaybeNavigator;
}

/** The card of a day's log. */
export const ConstructionLogCard = ({ record: log, navigation }: Props) => (
  <RecordCard
    title={formatDate(log.recordDate, 'yyyy-MM-dd')}
    isName
    state={<StateTag {...stateOf(log)} />}
    lines={[`${log.lowestTemperature} ~ ${log.highestTemperature} ℃ ${log.weather}`, log.creatorName]}
    onPress={() =>
      storage.pushNext(navigation, 'ConstructionLogDetailPage', {
        id: log.id,
        title: titleOf(log),
        readOnly: !isOpen(log),
      })
    }
  />
);
