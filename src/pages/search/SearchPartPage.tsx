/*
 * Searches a single part, chosen by its title in the route, and lists its results page by page. It
 * shares the loader with the global search and also remembers its words under the global type, so
 * both have one history.
 */
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import type { Navigator } from '#/core/session';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import { SEARCH_TYPE_GLOBAL } from '#/records/search/searchTypes';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { type SearchPart, searchParts } from './parts';
import { loadFound } from './SearchResult';

interface Props {
  navigation: Navigator;
  route: { params?: { keywords?: string; part?: string } };
}

function Found({ part, keywords }: { part: SearchPart; keywords: string }) {
  // Asks for 20 results at a time and loads again when the part's own topic reports a change.
  const list = useRecords({
    load: (page) => loadFound(part, keywords, page, 20),
    query: null,
    reloadOn: [part.changed],
  });
  // If no card is found under this key, the rows stay empty instead of failing to render.
  const Card = findViewByKey(part.card);
  return (
    <RecordList
      list={list}
      cardWidth={380}
      empty={<NoDataView text={t('很抱歉，没有找到相关的内容')} />}
      renderRow={({ item }) => Card && <Card {...part.cardProps(item, keywords)} />}
    />
  );
}

/** All results of a feature that has no search page of its own. */
export default function SearchPartPage(props: Props) {
  const dispatch = useDispatch();
  // The route must carry the untranslated title, since it is compared as it stands. With an
  // unknown title the search field still appears, but without a placeholder, and a search shows no
  // results.
  const part = searchParts.find(({ title }) => title === props.route.params?.part);
  return (
    <BaseSearchPage
      {...props}
      type={SEARCH_TYPE_GLOBAL}
      placeholder={part && t(part.title)}
      search={(words) => dispatch(rememberSearch(words, SEARCH_TYPE_GLOBAL))}
      renderContent={(words) => part && <Found part={part} keywords={words} />}
    />
  );
}
