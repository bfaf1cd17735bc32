/*
 * Builds 5000 bills in memory and shows them through the same record hook and list widget that
 * other pages can use, so no request takes part in the measurement. The day of a bill serves as
 * its title in the list, and the length of its description decides how tall its card is.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import { useRecords } from '#/widgets/lists/useRecords';

interface Bill {
  id: number;
  day: string;
  description: string;
}

const RECORDS = 5000;
const words = ['三层梁底露筋', '楼梯间墙面空鼓', '外墙保温板脱落，需要整面重新施工', '地下室渗水'];

/**
 * Twelve bills in a row share a day, and the days run backwards from 2026-01-01. Index 7 still has
 * that day and gets 1 + 7 % 5 = 3 phrases, starting at words[3] and wrapping to words[0] and
 * words[1]. Index 12 is the first one on 2025-12-31.
 */
const allBills = (): Bill[] =>
  Array.from({ length: RECORDS }, (_, index) => ({
    id: index + 1,
    day: new Date(Date.UTC(2026, 0, 1) - Math.floor(index / 12) * 86_400_000).toISOString().slice(0, 10),
    description: Array.from({ length: 1 + (index % 5) }, (_, more) => words[(index + more) % words.length]).join('，'),
  }));

const dayOf = ({ day }: Bill) => day;

/** As many records as a large site has, in cards of different heights, to measure the speed of lists. */
export default function ListBenchPage({ navigation }: StackScreenProps<Record<string, object | undefined>>) {
  const list = useRecords({ load: allBills, query: null });
  // The function reads nothing but its argument and module constants, so the empty dependency list
  // can keep one identity across renders.
  const renderRow = useCallback(
    ({ item }: RowInfo<Bill>) => (
      <View testID="row" style={styles.card}>
        <View style={styles.head}>
          <AppText style={styles.title}>{`质量检查 ${item.id}`}</AppText>
          <AppText style={styles.tag}>待整改</AppText>
        </View>
        <AppText>{item.description}</AppText>
      </View>
    ),
    [],
  );
  return (
    <View style={styles.page}>
      <PageHeader title="长列表" onBack={navigation.goBack} />
      <RecordList list={list} titleOf={dayOf} cardWidth={380} renderRow={renderRow} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { margin: 6, padding: 12, gap: 6, borderRadius: 8, backgroundColor: '#ffffff' },
  head: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontWeight: 'bold' },
  tag: { paddingHorizontal: 8, borderRadius: 4, color: stateTag.act.text, backgroundColor: stateTag.act.ground },
});
