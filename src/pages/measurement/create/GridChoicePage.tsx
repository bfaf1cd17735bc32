/*
 * Shows a page on which the user picks one entry from a two-column grid and goes on with a single
 * press. The records come from the caller's load function through useRecords, and the chosen entry
 * is handed back through onChoose. The page itself keeps only the last choice, in order to mark it
 * in the grid.
 */
import { useState } from 'react';
import { type Id, sameId } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { SelectableGridView } from '#/widgets/documents/SelectableGridView';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';

interface Choice {
  id: Id;
  name: string;
}

interface Props<Item> {
  navigation: Navigator;
  title: string;
  load: () => Promise<readonly Item[]>;
  failed: string;
  empty: string;
  onChoose: (item: Item) => void;
}

/** The first step of a measurement: all choices are visible, and one press continues. */
export function GridChoicePage<Item extends Choice>({ navigation, title, load, failed, empty, onChoose }: Props<Item>) {
  const [chosen, setChosen] = useState<Item>();
  const { records, error, loading, retry } = useRecords<Item, object>({ load, query: {} });
  // The choice is marked before the caller is told, so it stays highlighted if the page remains
  // mounted while the caller moves on. Pressing the same entry again calls onChoose again.
  const choose = (item: Item) => {
    setChosen(item);
    onChoose(item);
  };
  const content = () => {
    // An error comes first, so it hides records that are already there. Pressing the message loads
    // again.
    if (error) return <NoDataView text={failed} onPress={retry} />;
    if (records.length) {
      return (
        <SelectableGridView
          data={[...records]}
          numColumns={2}
          getItemText={({ name }) => name}
          isSelected={({ id }) => sameId(id, chosen?.id)}
          onItemSelected={choose}
        />
      );
    }
    // The empty text appears only when nothing is loading any more; otherwise it would flash up
    // before the first reply.
    return loading !== undefined ? <LoadingView /> : <NoDataView text={empty} />;
  };
  return (
    <Page navigation={navigation} title={title}>
      {content()}
    </Page>
  );
}
