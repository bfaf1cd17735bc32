/*
 * Shows an entry record in three sections: basic values, other values and photos. It serves both
 * the last step of the form, where each heading can offer a button for editing, and the page of a
 * submitted record, where onEdit is left out.
 */
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { InfoHeading, InfoRows } from '#/records';
import { TextAction } from '#/records/TextAction';
import { Media } from '../FacilityHistoryView';
import { otherLines } from './fields';
import type { EntryRecord } from './record';

/**
 * These names are also steps of the form, so the form can go straight to the section that it
 * receives from onEdit.
 */
type Section = 'base' | 'other' | 'image';

interface Props {
  /**
   * In the form, this is the loaded record with the current values laid over it, so changes show
   * before they are saved.
   */
  record: EntryRecord;
  /** Opens a section for editing. Undefined if the user may not edit the record. */
  onEdit?: (section: Section) => void;
}

/** The values of a record, in the order in which they were entered. */
export function RecordSections({ record, onEdit }: Props) {
  // The label adds the title to the button text, since the three buttons would otherwise all read
  // the same.
  const heading = (section: Section, title: string) => (
    <View style={styles.heading}>
      <InfoHeading text={title} />
      {onEdit && <TextAction text={t('编辑')} label={`${t('编辑')} ${title}`} onPress={() => onEdit(section)} />}
    </View>
  );
  // A record without a value for qualified shows the same text as one that failed. Among the other
  // values, null and undefined become empty, but 0 is shown as "0".
  return (
    <>
      {heading('base', t('基本信息'))}
      <InfoRows
        rows={[
          { leftTitle: t('验收单位：'), content: record.acceptanceCompanyName },
          { leftTitle: t('批次编号：'), content: record.batchCode },
          { leftTitle: t('进场日期：'), content: formatUnixtimestampSimple(record.approachDate) },
          { leftTitle: t('材设编码'), content: record.facilityCode },
          { leftTitle: t('材设名称'), content: record.facilityName },
          { leftTitle: t('验收合格'), content: record.qualified ? t('是') : t('否') },
        ]}
      />
      {heading('other', t('其他信息'))}
      <InfoRows
        rows={[
          ...Object.entries(otherLines).map(([key, title]) => ({
            leftTitle: t(title),
            content: String(record[key] ?? ''),
          })),
          { leftTitle: t('构件位置'), content: record.elementName },
        ]}
      />
      {heading('image', t('现场照片'))}
      <Media files={record.files} />
    </>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
