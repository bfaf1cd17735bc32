/*
 * Joins the shared search page to measurements: the searched words are dispatched to the store
 * under the measurement type, and the list receives them as keywords, which makes it query by text
 * instead of by state.
 */
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import { SEARCH_TYPE_MEASUREMENT } from '#/records/search/searchTypes';
import { MeasurementListView } from './MeasurementListView';

interface Props {
  navigation: Navigator;
  route: { params?: { keywords?: string } };
}

export default function MeasurementSearchPage(props: Props) {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      {...props}
      type={SEARCH_TYPE_MEASUREMENT}
      placeholder={t('单体/楼层/构件名称')}
      search={(words) => dispatch(rememberSearch(words, SEARCH_TYPE_MEASUREMENT))}
      renderContent={(words) => <MeasurementListView keywords={words} />}
    />
  );
}
