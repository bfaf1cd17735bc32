import { useState } from 'react';
import { type TreeEntry, TreeSelectView } from '#/choosers/trees/TreeSelectView';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { PendingView } from '#/transport/network/PendingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';

interface Question {
  /** Returns the tree as a flat list. */
  loadData?: () => Promise<{ data?: TreeEntry[] | null } | undefined>;
  selectedItem?: TreeEntry | null;
  title?: string;
  /** Called with the entry, its index and the whole list. Without it, the page stays open and shows the choice. */
  selectCallback?: (entry: TreeEntry, index: number, all: readonly TreeEntry[]) => void;
}

interface Props extends Question {
  navigation: Navigator;
  route?: { params?: Question };
}

/** Lets the user choose an entry of a tree that the calling page loads. */
export default function TreeSelectPage({ navigation, route, ...given }: Props) {
  const question = { ...route?.params, ...given };
  const { loadData, selectCallback, title = t('请选择') } = question;
  const [selected, setSelected] = useState(question.selectedItem);
  const list = useRecords({ load: async () => (loadData ? (await loadData())?.data : []), query: null });

  const choose = (entry: TreeEntry, index: number) => {
    if (!selectCallback) return setSelected(entry);
    selectCallback(entry, index, list.records);
    storage.goBack(navigation);
  };
  const content = () => {
    if (!list.page) return <PendingView error={list.error} onRetry={list.retry} />;
    return <TreeSelectView dataList={list.records} selectedItem={selected} selectCallback={choose} />;
  };
  return (
    <Page navigation={navigation} title={title}>
      {content()}
    </Page>
  );
}
