/*
 * Shows one entry record as a card with its state, arrival date, batch number, code and name.
 * Pressing the card opens the detail page with the same item, and the actions come from the record
 * itself.
 */
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import { RecordCard, StateTag } from '#/records';
import { HighlightedText } from '#/widgets/search/HighlightedText';
import { type EntryRecord, stateOf } from './record';
import { cardActions } from './recordActions';

interface Props {
  /**
   * Passed on whole when the card is pressed. The detail page takes the id from its value and
   * compares the state in it with the loaded one, to notice that the list is outdated.
   */
  item: { key: string; value: EntryRecord };
  /** Highlighted in the name. */
  keywords?: string;
}

/** The card of an entry record. Also used in search results and for elements of a model. */
export function EquipmentRecordCell({ item, keywords }: Props) {
  const { value: record } = item;
  // The defaults keep the word "undefined" out of the texts below, which join a label and a value.
  const { approachDate, batchCode = '', facilityCode = '', facilityName = '' } = record;
  return (
    <RecordCard
      label={facilityName}
      title={`${t('进场日期：')}${formatUnixtimestampSimple(approachDate)}`}
      state={<StateTag {...stateOf(record)} />}
      lines={[`${t('批号：')}${batchCode}`, `${t('编码：')}${facilityCode}`]}
      actions={cardActions(record)}
      onPress={() => storage.pushNext(null, 'EquipmentDetailPage', { item })}
    >
      <HighlightedText
        all
        text={`${t('名称：')}${facilityName}`}
        keywords={keywords}
        style={{ color: color.text, fontSize: font.value, fontWeight: 'bold' }}
      />
    </RecordCard>
  );
}
