/*
 * Runs one search over all parts whose card is available, and shows each part's results below one
 * another. Every part loads by itself and reports its number of results when it ends. From these
 * reports the page works out whether to show the loading view, the notice that nothing was found,
 * or just the results.
 */
import { useCallback, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import type { Navigator } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import { SEARCH_TYPE_GLOBAL } from '#/records/search/searchTypes';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { searchParts } from './parts';
import { SearchResult } from './SearchResult';

interface Props {
  navigation: Navigator;
  route: { params?: { keywords?: string } };
}

/** The number of results of each part that has finished. A failed part counts as one, because it shows an error. */
type Ends = Record<string, number>;

function Results({ navigation, keywords }: { navigation: Navigator; keywords: string }) {
  // A title that is missing here is still being searched; a 0 means that it has finished without
  // results.
  const [ends, setEnds] = useState<Ends>({});
  // Several parts may end at nearly the same time, so each count is merged into the latest state
  // instead of the rendered one. The callback keeps its identity between renders.
  const note = useCallback((title: string, count: number) => setEnds((before) => ({ ...before, [title]: count })), []);
  // A part without a card has to go before the checks below: it is not rendered, would report no
  // end and would keep `isOver` false.
  const parts = searchParts.filter(({ card }) => findViewByKey(card));
  const isOver = parts.every(({ title }) => title in ends);
  // Also true while nothing has been found yet. With counts of 0 for one part and none for
  // another, the loading view shows; if the second then reports 3, both views go away.
  const isEmpty = parts.every(({ title }) => !ends[title]);
  return (
    <ScrollView keyboardDismissMode="on-drag" contentContainerStyle={styles.results}>
      {parts.map((part) => (
        <SearchResult key={part.title} {...{ part, keywords, navigation }} onEnd={note} />
      ))}
      {isEmpty && (isOver ? <NoDataView text={t('很抱歉，没有找到相关的内容')} /> : <LoadingView />)}
      <View style={styles.foot} />
    </ScrollView>
  );
}

/** Searches the records of all features at once. */
export default function SearchPage(props: Props) {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      {...props}
      type={SEARCH_TYPE_GLOBAL}
      placeholder={t('请输入构件名称/质检项/材设名称')}
      search={(words) => dispatch(rememberSearch(words, SEARCH_TYPE_GLOBAL))}
      renderContent={(words) => <Results navigation={props.navigation} keywords={words} />}
    />
  );
}

/**
 * `flexGrow` lets short content fill the height of the screen.
 */
const styles = StyleSheet.create({ results: { ...inColumn.reading, flexGrow: 1 }, foot: { height: 20 } });
