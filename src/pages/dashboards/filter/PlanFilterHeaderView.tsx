/*
 * Puts a filter bar above a page's content, with cells chosen by the page's name, and passes the
 * chosen values to the caller.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { InternalNodeQuery } from '#/services/dashboards/internalPlans';
import { FilterBarBaseView } from '#/widgets/filter/FilterBarBaseView';
import { planOptions } from './planOptions';

export type PlanFilter = Pick<
  InternalNodeQuery,
  'projectNames' | 'projectIds' | 'segmentIds' | 'responsibleDepts' | 'status' | 'startTime' | 'endTime'
>;

/**
 * Ties the names below to the keys of planOptions, so an unknown option doesn't compile.
 */
type OptionName = keyof ReturnType<typeof planOptions>;

/**
 * The order here is the order of the cells.
 */
const shown: Record<string, readonly OptionName[]> = {
  assessment: ['days', 'projects', 'stages', 'segments'],
  report: ['days', 'projects', 'stages', 'segments', 'departments', 'states', 'star'],
};

interface Props {
  page: keyof typeof shown;
  start?: PlanFilter;
  onChange: (filter: PlanFilter) => void;
  children: ReactNode;
}

/** The filters of a page about plans, above its content. */
export function PlanFilterHeaderView({ page, start, onChange, children }: Props) {
  // Built once, on the first render, so a later change of `page` leaves the cells as they are. A
  // page missing from `shown` gets none.
  const [cells] = useState(() => {
    const options = planOptions();
    return (shown[page] ?? []).map((name) => ({ option: options[name] }));
  });
  return (
    <View style={styles.page}>
      <FilterBarBaseView cells={cells} start={start && { ...start }} onChange={(values) => onChange(values)} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
