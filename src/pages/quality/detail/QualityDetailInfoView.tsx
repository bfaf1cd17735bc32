/*
 * Puts the rows that `qualityRows` derives from the bill above its history, which takes the whole
 * detail. The detail page and the follow-up page both use this view, so a change here shows on
 * both.
 */
import { StyleSheet, View } from 'react-native';
import { BillHistory } from '#/pages/common/bills/detail';
import { InfoRows } from '#/pages/common/records';
import type { BillDetail } from '#/services/bills';
import { quality } from '../settings/quality';
import { qualityRows } from './qualityRows';

/** What a quality bill says, and what has happened to it. */
export const QualityDetailInfoView = ({ detail }: { detail: BillDetail }) => (
  <>
    <View style={styles.rows}>
      <InfoRows rows={qualityRows(detail.inspectionInfo)} />
    </View>
    <BillHistory feature={quality} detail={detail} />
  </>
);

const styles = StyleSheet.create({ rows: { marginBottom: 12 } });
