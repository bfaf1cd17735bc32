/*
 * Keeps the chosen phase, version and days and hands the whole combination to the parent after
 * each change. The drop-downs all go through `report`, which merges the one changed part into the
 * rest. Nothing is reported on mount, so the parent needs its own starting values.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, size } from '#/core/tokens';
import type { DesignPhaseEntry, DesignVersion } from '#/services/statistics/bimStatistics';
import { Choices } from './Choices';
import { DateDropDown } from './DateDropDown';
import { DropDown } from './DropDown';
import { type DateFilter, firstFilter, rangeOf } from './dates';

/** The codes that the board gets if nothing is chosen. */
export const PHASE_ALL = 'phaseAll';
export const VERSION_ALL = 'versionAll';

interface Props {
  designPhaseCodes: DesignPhaseEntry[];
  /** The versions by the code of their phase. */
  versions: Record<string, DesignVersion[]>;
  /**
   * Each list holds at most one code. It is empty until something is picked, whereas picking the
   * first row sends that row's own code, such as ['phaseAll'].
   */
  onFilterChange: (phaseCodes: string[], versionSources: string[], startDate: string, endDate: string) => void;
  /** The filtered content. */
  children?: ReactNode;
}

interface Choice {
  value: string;
  name: string;
}

interface PartProps {
  choices: Choice[];
  chosen?: string;
  onChoose: (value: string) => void;
}

/** A filter that shows its choice. The first choice stands for all. */
const ChoiceDropDown = ({ choices, chosen, onChoose }: PartProps) => (
  <DropDown
    label={(choices.find(({ value }) => value === chosen) ?? choices[0])?.name ?? ''}
    renderPanel={(close) => (
      <Choices
        choices={choices}
        chosen={chosen}
        onChoose={(value) => {
          close();
          onChoose(value);
        }}
      />
    )}
  />
);

/** Filters the figures of the design by phase, version and days. */
export function DesignStatisticsFilterBar({ designPhaseCodes, versions, onFilterChange, children }: Props) {
  const [dates, setDates] = useState(firstFilter);
  const [phase, setPhase] = useState<string>();
  // Keep its name, because the list of another phase does not contain it.
  const [version, setVersion] = useState<Choice>();
  // State setters do not change the variables of the current render, so the callback gets its
  // values from the merged `filter`. Parts missing from `next` keep their present value; a key
  // present with undefined would clear its part.
  const report = (next: { dates?: DateFilter; phase?: string; version?: Choice }) => {
    const filter = { dates, phase, version, ...next };
    setDates(filter.dates);
    setPhase(filter.phase);
    setVersion(filter.version);
    const sources = filter.version ? [filter.version.value] : [];
    onFilterChange(filter.phase ? [filter.phase] : [], sources, ...rangeOf(filter.dates));
  };

  const phases = [
    { value: PHASE_ALL, name: t('全部阶段') },
    ...designPhaseCodes.map(({ props }) => ({ value: props.code, name: props.name })),
  ];
  // A phase without an entry in `versions` offers just the row for all versions.
  const ofPhase = [
    { value: VERSION_ALL, name: t('全部版本') },
    ...(versions[phase ?? ''] ?? []).map(({ versionSource, versionName }) => ({
      value: versionSource,
      name: versionName,
    })),
  ];
  // Suppose version v1 was picked under one phase and the next phase lacks it. It is then appended
  // to the choices, because otherwise the label would fall back to the first row while v1 still
  // filters. Picking that appended row finds nothing in `ofPhase`, so `?? version` keeps it.
  const isListed = !version || ofPhase.some(({ value }) => value === version.value);
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <ChoiceDropDown choices={phases} chosen={phase} onChoose={(value) => report({ phase: value })} />
        <ChoiceDropDown
          choices={isListed ? ofPhase : [...ofPhase, version]}
          chosen={version?.value}
          onChoose={(value) => report({ version: ofPhase.find((one) => one.value === value) ?? version })}
        />
        <DateDropDown filter={dates} onChange={(next) => report({ dates: next })} />
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { minHeight: size.target, flexDirection: 'row', backgroundColor: color.white },
});
