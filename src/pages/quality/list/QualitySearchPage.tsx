import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { BillListView } from '#/pages/common/inspectionList';
import { rememberSearch } from '#/pages/common/search/actions';
import { BaseSearchPage } from '#/pages/common/search/BaseSearchPage';
import { SEARCH_TYPE_QUALITY } from '#/pages/common/search/searchTypes';
import { quality } from '../settings/quality';

interface Props {
  navigation: Navigator;
  route: { params?: { keywords?: string } };
}

export default function QualitySearchPage(props: Props) {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      {...props}
      type={SEARCH_TYPE_QUALITY}
      placeholder={t('请输入构件名称/质检项')}
      search={(words) => dispatch(rememberSearch(words, SEARCH_TYPE_QUALITY))}
      renderContent={(words) => <BillListView feature={quality} keywords={words} />}
    />
  );
}
