/*
 * Runs the shared search page for bills with the quality feature, its search type and a hint on
 * what to enter.
 */
import { t } from '#/core/i18n';
import { BillSearchPage, type SearchPageProps } from '#/pages/common/bills/pages';
import { SEARCH_TYPE_QUALITY } from '#/pages/common/search/searchTypes';
import { quality } from '../settings/quality';

export default function QualitySearchPage(props: SearchPageProps) {
  return (
    <BillSearchPage {...props} feature={quality} type={SEARCH_TYPE_QUALITY} placeholder={t('请输入构件名称/质检项')} />
  );
}
