/*
 * Draws the rows that toEntries produces and keeps no state of its own. The kind of an entry
 * selects a person cell, a group title or a status row, and its level sets the indent. Taps go
 * back to the caller through callbacks, and changes come down again as new entries or a new
 * isChosen.
 */
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { WindowList } from '#/widgets/lists/WindowList';
import { ChoosePersonCell, type PersonTexts } from './ChoosePersonCell';
import type { Person } from './chooserParams';
import type { PeopleEntry, PeopleGroup } from './groups';
import { type Look, OrgGroupView } from './OrgGroupView';

interface Props {
  entries: readonly PeopleEntry[];
  isChosen: (person: Person) => boolean;
  textsOf: (person: Person) => PersonTexts;
  onPick: (person: Person) => void;
  onToggle: (group: PeopleGroup) => void;
  /** Retries a failed request for people. */
  onRetry?: (group: PeopleGroup) => void;
  single?: boolean;
  look?: Look;
}

const INDENT = 16;

/**
 * Only titles on the outer level stick. A group title at level 1 or deeper scrolls away like any
 * other row.
 */
const isTitle = ({ kind, level }: PeopleEntry) => kind === 'group' && level === 0;

/** People in groups. The list can be of any length. */
export function PeopleList(props: Props) {
  const { entries, isChosen, textsOf, onPick, onToggle, onRetry, single, look } = props;
  // A tap on a person can leave the entries unchanged, so the new isChosen must produce a new
  // render function for the mark to change.
  const render = useCallback(
    (entry: PeopleEntry) => {
      const indent = entry.level * INDENT;
      if (entry.kind === 'person') {
        const { person } = entry;
        const texts = textsOf(person);
        return (
          <ChoosePersonCell
            {...texts}
            {...{ single, indent }}
            selected={isChosen(person)}
            onPress={() => onPick(person)}
          />
        );
      }
      const { group } = entry;
      if (entry.kind === 'group') {
        const { name, unit } = group;
        return <OrgGroupView {...{ name, unit, look, indent }} open={entry.open} onPress={() => onToggle(group)} />;
      }
      // Only answer rows get here. One with neither loading nor error belongs to an open group
      // without visible people, and gets the text below.
      const { isLoading, error } = entry.answer;
      if (isLoading || error) return <ListEnd {...{ isLoading, error }} onRetry={() => onRetry?.(group)} />;
      return <AppText style={[styles.nobody, { paddingLeft: 16 + indent }]}>{t('暂无人员')}</AppText>;
    },
    [isChosen, textsOf, onPick, onToggle, onRetry, single, look],
  );
  return <WindowList entries={entries} render={render} isSticky={isTitle} style={styles.list} />;
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  nobody: { paddingVertical: 14, color: color.hint, fontSize: font.body, backgroundColor: color.white },
});
