/*
 * Keeps the chosen days and type of bill above the charts and reports both whenever either
 * changes. Where the edition does not let users filter safety bills by type, the second filter
 * becomes plain text and the type stays undefined.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import type { StatisticsType } from '../charts/charts';
import { Choices } from './Choices';
import { DateDropDown } from './DateDropDown';
import { DropDown } from './DropDown';
import { type DateFilter, firstFilter, rangeOf } from './dates';

/**
 * Undefined means all bills and is passed on as such, so it needs its own row in `kinds`.
 */
type Kind = 'inspection' | 'acceptance' | undefined;

/**
 * The values are the same for quality and safety, and only the names differ. The names are
 * translated at render time.
 */
const kinds: Record<StatisticsType, { value: Kind; name: string }[]> = {
  quality: [
    { value: undefined, name: '全部单据' },
    { value: 'inspection', name: '问题整改' },
    { value: 'acceptance', name: '隐蔽验收' },
  ],
  safety: [
    { value: undefined, name: '全部单据' },
    { value: 'inspection', name: '巡检单' },
    { value: 'acceptance', name: '验收单' },
  ],
};

interface Props {
  statisticsType?: StatisticsType;
  /**
   * Runs only after a user's change, not on mount, so the parent has to load the first range
   * itself.
   */
  onFilterChange: (startDate: string, endDate: string, inspectionType?: string) => void;
  /** The filtered content. */
  children?: ReactNode;
}

/** Filters charts by days and by type of bill. */
export function StatisticsFilterBar({ statisticsType = 'quality', onFilterChange, children }: Props) {
  const [dates, setDates] = useState(firstFilter);
  const [kind, setKind] = useState<Kind>();
  // Takes both parts because each control knows only its own; the caller fills in the other from
  // the current state. The values are passed on directly, since `dates` and `kind` still hold the
  // old ones until the next render.
  const report = (nextDates: DateFilter, nextKind: Kind) => {
    setDates(nextDates);
    setKind(nextKind);
    onFilterChange(...rangeOf(nextDates), nextKind);
  };
  const choices = kinds[statisticsType].map(({ value, name }) => ({ value, name: t(name) }));
  const label = choices.find(({ value }) => value === kind)?.name ?? '';
  // The edition is asked only for safety, as quality can always be filtered by type.
  const canChoose = statisticsType === 'quality' || EditionConfig.hasStatisticsInspectionTypeFilter();
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <DateDropDown filter={dates} onChange={(next) => report(next, kind)} />
        {canChoose ? (
          <DropDown
            label={label}
            renderPanel={(close) => (
              <Choices
                choices={choices}
                chosen={kind}
                onChoose={(next) => {
                  // One pick settles this filter, so the panel closes before the new type is
                  // reported.
                  close();
                  report(dates, next);
                }}
              />
            )}
          />
        ) : (
          <AppText style={styles.label}>{label}</AppText>
        )}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', backgroundColor: color.white },
  label: { flex: 1, color: color.textSecond, fontSize: font.body, textAlign: 'center' },
});
