import type { ReactElement } from 'react';
import { TreeView } from '#/choosers/trees/TreeView';
import type { MarkedEntry, MarkedNode } from '#/choosers/trees/treeMarks';
import { t } from '#/core/i18n';
import { PanelHeader } from '#/preview/modelPanel/PanelHeader';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { makeSideDrawer } from '#/widgets/overlay/sideDrawer';

/** An entry with everything below it. */
export interface Branch extends MarkedEntry {
  children?: readonly Branch[];
}

interface Props {
  loadData?: () => Promise<readonly Branch[] | null | undefined>;
  title?: string;
  /** Called with the entry whose box was tapped. */
  onItemSelected?: (item: MarkedNode) => void;
  /** Called for every entry whose mark has changed as a result. */
  onItemUpdate?: (item: MarkedEntry, before: MarkedEntry) => void;
}

const drawer = makeSideDrawer(() => t('模型树'));

const flat = (branches: readonly Branch[], parentId?: MarkedEntry['id']): MarkedEntry[] =>
  branches.flatMap(({ children = [], ...entry }) => [{ parentId, ...entry }, ...flat(children, entry.id)]);

/** A tree in which any number of entries can be ticked, such as the parts of a model to show. */
export function BimGlobalLeftDrawerView({ loadData, title = '', ...callbacks }: Props) {
  const load = async () => flat((await loadData?.()) ?? []);
  const { record, error, retry } = useRecord({ load, query: null });
  return (
    <>
      <PanelHeader title={title} onClose={drawer.close} />
      {!record && <PendingView error={error} onRetry={retry} />}
      {record?.length === 0 && <NoDataView />}
      {!!record?.length && <TreeView data={record} multiple onlyLeafCheck={false} width="100%" {...callbacks} />}
    </>
  );
}

/** A drawer that slides in over any page. */
export const BimGlobalLeftDrawer = {
  open: (view: ReactElement = <BimGlobalLeftDrawerView />) => drawer.open(view),
  close: drawer.close,
};
