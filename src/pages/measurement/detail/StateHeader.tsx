/*
 * Shows the state of a bill as a coloured band, with a label for a result set by hand and a link
 * to earlier bills. The qcState determines both the text and the colour.
 */
import { StyleSheet, View } from 'react-native';
import { toQcStateShow, toQcStateShowColor } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, size } from '#/core/tokens';
import { StateBand } from '#/records';
import type { MeasurementInfo } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { TouchTarget } from '#/widgets/TouchTarget';

interface Props {
  bill: MeasurementInfo;
  /** Omits the link to earlier measurements of the same place. */
  readonly?: boolean;
}

/** The state of a bill. The header of the page has the same colour. */
export function StateHeader({ bill, readonly }: Props) {
  // Used twice: as the ground of the band and as the text colour of the label, which has a white
  // ground of its own to stay legible.
  const tint = toQcStateShowColor(bill.qcState);
  // Passes only the id of this bill as the filter; the opened page has to find the related bills
  // itself.
  const openHistory = () => storage.pushNext(null, 'MeasurementListHistoryPage', { filter: { id: bill.id } });
  return (
    <StateBand text={t(toQcStateShow(bill.qcState))} tint={tint}>
      {bill.isManualSet && <AppText style={[styles.byHand, { color: tint }]}>{t('特批')}</AppText>}
      <View style={styles.fill} />
      {!readonly && (
        <TouchTarget reach={{ x: 12 }} role="button" style={styles.history} onPress={openHistory}>
          <AppText style={styles.historyText}>{t('历史单据')}</AppText>
        </TouchTarget>
      )}
    </StateBand>
  );
}

/**
 * "fill" takes up the free width and so keeps the link at the right edge, with or without the
 * label.
 */
const styles = StyleSheet.create({
  byHand: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: color.white,
    fontSize: font.note,
  },
  fill: { flex: 1 },
  history: { minHeight: size.target, justifyContent: 'center' },
  historyText: { color: color.white, fontSize: font.value, textDecorationLine: 'underline' },
});
