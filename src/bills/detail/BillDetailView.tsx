/*
 * Puts the rows that the caller has prepared above the bill's history, with a margin of 12 between
 * them, and passes the feature and detail through unchanged.
 */
import { StyleSheet, View } from 'react-native';
import { type InfoRow, InfoRows } from '#/records';
import type { BillDetail } from '#/services/bills';
import type { BillFeature } from '../feature';
import { BillHistory } from './BillHistory';

interface Props {
  feature: BillFeature;
  detail: BillDetail;
  rows: readonly InfoRow[];
}

/** The rows of a bill, and its history. */
export const BillDetailView = ({ feature, detail, rows }: Props) => (
  <>
    <View style={styles.rows}>
      <InfoRows rows={rows} />
    </View>
    <BillHistory feature={feature} detail={detail} />
  </>
);

const styles = StyleSheet.create({ rows: { marginBottom: 12 } });
