import type { ComponentProps } from 'react';
import { ModelUpdateNoticeBar } from '../../commonViews/ModelUpdateNoticeBar';
import type { BillQuery } from '..';
import { BillListView } from '../list';
import { BillsPage } from './BillsPage';

interface Props extends Omit<ComponentProps<typeof BillsPage>, 'children'> {
  query: BillQuery;
}

/** One list of bills, such as those behind a number of a chart. */
export const BillListPage = ({ query, ...page }: Props) => (
  <BillsPage {...page}>
    <ModelUpdateNoticeBar />
    <BillListView feature={page.feature} {...query} />
  </BillsPage>
);
