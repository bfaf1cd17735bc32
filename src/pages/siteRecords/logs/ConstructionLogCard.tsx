/*
 * Sums up a day's log as a card and opens its details on a press. The press also hands over the
 * title, state and read-only flag, which the detail page uses along with what it loads.
 */
import { formatDate } from '#/core/date';
import { type MaybeNavigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import type { ConstructionLog } from '#/services/siteRecords/constructionLogs';
import { isOpen, stateOf, titleOf } from './log';

interface Props {
  record: ConstructionLog;
  navigation?: MaybeNavigator;
}

/** Leaves out missing values. */
const weatherOf = ({ lowestTemperature, highestTemperature, weather }: ConstructionLog): string => {
  // Lows and highs of '3' and '12' with '晴' give "3 ~ 12 ℃ 晴". A single value stands without the
  // tilde, and the string '0' is kept because only empty values are falsy.
  const degrees = [lowestTemperature, highestTemperature].filter(Boolean).join(' ~ ');
  return [degrees && `${degrees} ℃`, weather].filter(Boolean).join(' ');
};

/** The card of a day's log. */
export const ConstructionLogCard = ({ record: log, navigation }: Props) => (
  <RecordCard
    title={formatDate(log.recordDate, 'yyyy-MM-dd')}
    isName
    state={<StateTag {...stateOf(log)} />}
    lines={[weatherOf(log), log.creatorName]}
    onPress={() =>
      storage.pushNext(navigation, 'ConstructionLogDetailPage', {
        id: log.id,
        title: titleOf(log),
        readOnly: !isOpen(log),
        state: log.state,
      })
    }
  />
);
