/*
 * Shows the basic data and the rectification data of a bill as two white sections of label and
 * value rows. BasicInfo and RectifyInfo both put their heading through SectionTitle and their rows
 * through InfoRows, and absent texts become empty strings. Both only read the bill they are given;
 * changing it is left to the page behind onEdit. The drawing row can also be a link, which hands
 * the next page a function for loading its data instead of the data itself.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { type InfoRow, InfoRows } from '#/records';
import { getMeasurementItems, type MeasurementInfo } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { TouchTarget } from '#/widgets/TouchTarget';
import { itemTreeOf } from '../bill/catalogue';
import { marksOf } from '../bill/drawingMarks';
import { areaOf } from '../bill/texts';

interface SectionProps {
  bill: MeasurementInfo;
  /** Opens the page for editing this section. */
  onEdit?: () => void;
}

/**
 * The label for screen readers joins the word for editing with the title, so that the edit links
 * of two sections on one page can be told apart. Without onEdit only the heading is left.
 */
const SectionTitle = ({ title, onEdit }: { title: string; onEdit?: () => void }) => (
  <View style={styles.title}>
    <AppText role="heading" aria-level={2} style={styles.titleText}>
      {title}
    </AppText>
    {onEdit && (
      <TouchTarget reach={12} role="button" aria-label={`${t('编辑')} ${title}`} onPress={onEdit}>
        <AppText style={[styles.link, { color: AppTheme.labelTextActionColor }]}>{t('编辑')}</AppText>
      </TouchTarget>
    )}
  </View>
);

/** The items by which the marks on the drawing can be filtered. */
const loadSubjects = async (bill: MeasurementInfo) => {
  // The catch keeps a failed request from rejecting the whole load. When there is no data, the
  // tree is built from the bill and an empty list.
  const catalogue = await getMeasurementItems().catch((error) => logError('works of a measurement', error));
  return itemTreeOf(bill, catalogue?.data ?? []);
};

/** A link to the drawing with the measured areas. */
const drawingRow = (bill: MeasurementInfo): InfoRow => {
  const { drawingKdocFileId, drawingName, drawingPositionX, drawingPositionY, items = [] } = bill;
  const row: InfoRow = { leftTitle: t('图纸定位'), content: drawingName };
  // If no page is registered under this key, the row stays plain text, so that a press can't lead
  // nowhere.
  if (!findPageByKey('RelevantBlueprintPage')) return row;
  const show = () =>
    storage.pushNext(null, 'RelevantBlueprintPage', {
      relevantData: { pageType: 'PAGE_TYPE_MEASUREMENT_DETAIL' },
      relevantFile: { drawingKdocFileId, name: drawingName ?? undefined, drawingPositionX, drawingPositionY },
      // Runs when the opened page calls it, so the catalogue isn't requested just to show this
      // row. flatMap joins the marks of the items into one flat list: two items with 3 and 2 marks
      // give 5 entries.
      loadDotsData: async () => ({ data: items.flatMap(marksOf), filterList: await loadSubjects(bill) }),
    });
  return { ...row, showType: 'link', onClick: show };
};

/** The place, the type and the works of the measurement. */
export const BasicInfo = ({ bill, onEdit }: SectionProps) => (
  <View style={styles.section}>
    <SectionTitle title={t('基本信息')} onEdit={onEdit} />
    <InfoRows
      rows={[
        { leftTitle: t('检查类型'), content: bill.checkTypeName ?? '' },
        { leftTitle: t('实测区域'), content: areaOf(bill) },
        { leftTitle: t('分部分项工程'), content: bill.partialName ?? '' },
        ...(bill.drawingName ? [drawingRow(bill)] : []),
      ]}
    />
  </View>
);

/** Who has to rectify the failed items, and the deadline. */
export const RectifyInfo = ({ bill, onEdit }: SectionProps) => {
  // Empty names are dropped before joining. Otherwise "A", undefined and "B" would become "A,,B"
  // instead of "A,B". If no name is left, the row is omitted.
  const assigned = (bill.assignmentUsers ?? []).map(({ userNameTo }) => userNameTo).filter(Boolean);
  const { lastRectificationDate: deadline } = bill;
  return (
    <View style={styles.section}>
      <SectionTitle title={t('整改信息')} onEdit={onEdit} />
      <InfoRows
        rows={[
          { leftTitle: t('整改日期'), content: deadline ? formatDate(deadline, 'yyyy-MM-dd') : '' },
          { leftTitle: t('责任单位'), content: bill.constructionCompanyName ?? '' },
          { leftTitle: t('责任人'), content: bill.responsibleUserName ?? '' },
          ...(assigned.length ? [{ leftTitle: t('被分派人'), content: assigned.join() }] : []),
        ]}
      />
    </View>
  );
};

/**
 * Declared below the components that use it. That works because they read it while rendering,
 * after the module has been evaluated.
 */
const styles = StyleSheet.create({
  link: { fontSize: font.value },
  section: { marginBottom: 10, paddingBottom: 10, backgroundColor: color.white },
  title: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.row,
  },
  titleText: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
});
