import { StyleSheet } from 'react-native';
import { color } from '#/core/tokens';
import { chosenIn } from '../filter/filterData';
import { DeletableTagsView } from '../tags/DeletableTagsView';
import { setFilter, type TabItem } from './tabItem';

interface Props {
  tab: TabItem;
  /** Called when the tab's filter has changed. */
  onChange: () => void;
}

/** The active filters of a tab's list. A tap removes a filter. */
export const ChosenFilters = ({ tab, onChange }: Props) =>
  tab.filterInfo?.hasChange && (
    <DeletableTagsView
      dataList={chosenIn(tab.filterInfo)}
      getText={({ text }) => text}
      style={styles.line}
      onDelete={({ without }) => {
        setFilter(tab, without());
        onChange();
      }}
    />
  );

const styles = StyleSheet.create({ line: { backgroundColor: color.white } });
