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

/** What a bill says, and what has happened to it. */
export const BillDetailView = ({ feature, detail, rows }: Props) => (
  <>
    <View style={styles.rows}>
      <InfoRows rows={rows} />
    </View>
    <BillHistory feature={feature} detail={detail} />
  </>
);

const styles = StyleSheet.create({ rows: { marginBottom: 12 } });
