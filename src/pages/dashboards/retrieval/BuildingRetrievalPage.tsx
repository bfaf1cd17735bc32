import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { formatDate, type Time, toDate } from '#/core/date';
import type { DayBounds } from '#/core/days';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, inColumn, radius, size, space } from '#/core/tokens';
import { FootBar } from '#/records';
import { type BuildingChoice, getAllConditions } from '#/services/dashboards/buildingPlans';
import { AppText } from '#/widgets/AppText';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { LineInput } from '#/widgets/inputs/LineInput';
import { useRecord } from '#/widgets/lists/useRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { ListRowItem } from '#/widgets/rows/ListRowItem';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import { boxedInput } from '../boxedInput';
import { type ChosenBuilding, type Conditions, choiceFields, noConditions, rangeFields, toQuery } from './conditions';

interface ChoiceProps<Item> {
  title: string;
  chosen: readonly Item[];
  onPress: () => void;
  onChange: (chosen: Item[]) => void;
}

/** A row with the chosen entries below it. */
const ChoiceRow = <Item extends { newTitle: string }>({ title, chosen, onPress, onChange }: ChoiceProps<Item>) => (
  <View style={styles.rows}>
    <ListRowItem title={title} detail={chosen.length ? '' : t('请选择')} detailStyle={styles.hint} onPress={onPress} />
    <DeletableTagsView
      dataList={chosen}
      getText={({ newTitle }) => newTitle}
      onDelete={(item) => onChange(chosen.filter((one) => one !== item))}
    />
  </View>
);

interface RangeProps {
  title: string;
  /** Accessible names of the two inputs. */
  labels: [from: string, until: string];
  isDecimal?: boolean;
  ends: [from: string, until: string];
  onChange: (ends: [from: string, until: string]) => void;
}

function RangeRow({ title, labels, isDecimal, ends, onChange }: RangeProps) {
  const [from, until] = ends;
  const end = { keyboardType: isDecimal ? 'decimal-pad' : 'number-pad', maxLength: 20, style: styles.input } as const;
  return (
    <View style={styles.range}>
      <AppText style={styles.title}>{title}</AppText>
      <LineInput
        {...end}
        value={from}
        placeholder={labels[0]}
        aria-label={`${title} ${labels[0]}`}
        onChangeText={(text) => text !== '\n' && onChange([text, until])}
      />
      <View style={styles.dash} />
      <LineInput
        {...end}
        value={until}
        placeholder={labels[1]}
        aria-label={`${title} ${labels[1]}`}
        onChangeText={(text) => text !== '\n' && onChange([from, text])}
      />
    </View>
  );
}

interface DaysProps {
  days: Conditions['days'];
  onChange: (days: Conditions['days']) => void;
}

/** The range of days in which a building is completed. Each day is set when the user confirms it. */
function DayRow({ days: [from, until], onChange }: DaysProps) {
  const end = (name: string, question: string, value: Time, onPick: (day: number) => void, bounds: DayBounds) => (
    <Pressable
      role="button"
      aria-label={`${name} ${formatDate(value, 'yyyy-MM-dd')}`}
      style={({ pressed }) => [styles.day, pressed && styles.pressed]}
      onPress={() =>
        openDatePicker({ ...bounds, title: question, value: toDate(value), onPick: (day) => onPick(day.getTime()) })
      }
    >
      <AppText style={styles.dayText}>{formatDate(value, 'yyyy-MM-dd') || name}</AppText>
    </Pressable>
  );
  return (
    <View style={styles.ends}>
      {end(t('开始日期'), t('选择开始日期'), from, (day) => onChange([day, until]), { max: toDate(until) })}
      <View style={styles.dash} />
      {end(t('结束日期'), t('选择结束日期'), until, (day) => onChange([from, day]), { min: toDate(from) })}
    </View>
  );
}

/** Searches the buildings of all projects by their properties. */
export default function BuildingRetrievalPage({ navigation }: { navigation: Navigator }) {
  const [conditions, setConditions] = useState(noConditions);
  const { record: choices, error, retry } = useRecord({ load: getAllConditions, query: null });
  const change = (changes: Partial<Conditions>) => setConditions((before) => ({ ...before, ...changes }));

  const choose = (key: string, question: string, items: BuildingChoice[] | undefined) => {
    if (!items) {
      Toast.info(error ? t('加载失败') : t('加载中...'));
      if (error) retry();
      return;
    }
    const update = (chosen: BuildingChoice[]) =>
      setConditions((before) => ({ ...before, choices: { ...before.choices, [key]: chosen } }));
    SelectActionSheet.showMultiSelect(
      t(question),
      items.map((item) => ({ ...item })),
      conditions.choices[key],
      update,
      (a, b) => sameId(a.id, b.id),
      ({ newTitle }) => newTitle,
    );
  };
  const chooseBuildings = () =>
    storage.pushNext(navigation, 'SelectBuildPage', {
      selectedBuildings: conditions.buildings,
      callback: (buildings: ChosenBuilding[]) => change({ buildings }),
    });
  return (
    <Page navigation={navigation} title={t('楼栋检索')}>
      <ScrollView keyboardShouldPersistTaps="handled" keyboardDismissMode="on-drag" contentContainerStyle={styles.page}>
        <ChoiceRow
          title={t('楼栋')}
          chosen={conditions.buildings}
          onPress={chooseBuildings}
          onChange={(buildings) => change({ buildings })}
        />
        {choiceFields.map(({ key, title, question, source }) => (
          <ChoiceRow
            key={key}
            title={t(title)}
            chosen={conditions.choices[key] ?? []}
            onPress={() => choose(key, question, choices && (choices[source] ?? []))}
            onChange={(chosen) => change({ choices: { ...conditions.choices, [key]: chosen } })}
          />
        ))}
        <View style={styles.gap} />
        {rangeFields.map(({ key, title, from, until, isDecimal }) => (
          <RangeRow
            key={key}
            title={t(title)}
            labels={[t(from), t(until)]}
            isDecimal={isDecimal}
            ends={conditions.ranges[key] ?? ['', '']}
            onChange={(ends) => change({ ranges: { ...conditions.ranges, [key]: ends } })}
          />
        ))}
        <View style={styles.gap} />
        <View style={styles.days}>
          <AppText style={styles.daysTitle}>{t('竣工日期')}</AppText>
          <DayRow days={conditions.days} onChange={(days) => change({ days })} />
        </View>
      </ScrollView>
      <FootBar
        actions={[
          { text: t('重置'), onPress: () => setConditions(noConditions()) },
          {
            text: t('确定'),
            tone: 'main',
            onPress: () => storage.pushNext(navigation, 'BuildingRetrievalResultPage', { params: toQuery(conditions) }),
          },
        ]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { ...inColumn.form, paddingBottom: 24 },
  rows: { borderBottomWidth: 1, borderColor: color.line, backgroundColor: color.row },
  hint: { color: color.hint },
  gap: { height: 10 },
  range: {
    minHeight: size.row,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
  },
  title: { width: 72, color: color.text, fontSize: font.value },
  input: boxedInput,
  dash: { width: 10, height: 1, backgroundColor: color.textSecond },
  days: { padding: space.row, backgroundColor: color.row },
  ends: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  day: {
    flex: 1,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
  },
  pressed: { opacity: 0.6 },
  dayText: { color: color.textSecond, fontSize: font.body },
  daysTitle: { marginBottom: 12, color: color.text, fontSize: font.value },
});
