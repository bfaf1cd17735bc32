/*
 * Connects a feature's bills to the shared search page: entered words are dispatched to the store
 * under `type`, and the words that page hands to `renderContent` become the keywords of the bill
 * list.
 */
import { useDispatch } from 'react-redux';
import type { Navigator } from '#/core/session';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import type { BillFeature } from '..';
import { BillListView } from '../list';

export interface SearchPageProps {
  navigation: Navigator;
  route: { params?: { keywords?: string } };
}

interface Props extends SearchPageProps {
  feature: BillFeature;
  /** The type of search whose earlier words are offered. */
  type: string;
  placeholder: string;
}

/**
 * `navigation`, `route` and `placeholder` pass through in `props`.
 */
export function BillSearchPage({ feature, type, ...props }: Props) {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      {...props}
      type={type}
      search={(words) => dispatch(rememberSearch(words, type))}
      renderContent={(words) => <BillListView feature={feature} keywords={words} />}
    />
  );
}
