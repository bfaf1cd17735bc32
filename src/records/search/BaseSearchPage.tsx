import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Keyboard, Pressable, ScrollView, StyleSheet, type TextInput, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import type { AppDispatch, AppState } from '#/core/state';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { SearchHeader } from '#/widgets/search/SearchHeader';
import { loadHistory } from './actions';
import { getSearchType, type SearchParams } from './searchTypes';

interface Props {
  navigation: MaybeNavigator;
  route?: { params?: SearchParams };
  /** Selects the search history. By default it depends on the page that opened the search. */
  type?: string;
  placeholder?: string;
  /** Searches for the keywords and stores them in the history. */
  search: (keywords: string) => void;
  /** Draws the results. They are kept while the user types new keywords. */
  renderContent: (keywords: string) => ReactNode;
}

const Row = ({ text, isSearch, onPress }: { text: string; isSearch?: boolean; onPress: () => void }) => (
  <Pressable role="button" style={styles.row} onPress={onPress}>
    <AppText numberOfLines={1} style={[styles.words, isSearch && { color: AppTheme.labelTextActionColor }]}>
      {text}
    </AppText>
  </Pressable>
);

/** The layout of all search pages: the search history while the user types, then the results. */
export function BaseSearchPage({ navigation, route, placeholder, search, renderContent, ...props }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const history = useSelector((state: AppState) => state.search.searchHistory);
  const field = useRef<TextInput>(null);
  const start = route?.params?.keywords ?? '';
  const [text, setText] = useState(start);
  const [keywords, setKeywords] = useState(start);
  const [isTyping, setTyping] = useState(!start);
  const [searches, setSearches] = useState(0);
  const type = props.type ?? getSearchType(route?.params) ?? '';

  const submit = (typed: string) => {
    // Some keyboards add a space after a word.
    const words = typed.trim();
    if (!words) return;
    setText(words);
    setKeywords(words);
    setSearches((count) => count + 1);
    setTyping(false);
    Keyboard.dismiss();
    field.current?.blur();
    search(words);
  };

  const begin = useRef(() => start && search(start));
  useEffect(() => {
    dispatch(loadHistory(type));
    begin.current();
  }, [dispatch, type]);

  return (
    <View style={styles.page}>
      <SearchHeader
        ref={field}
        autoFocus={!start}
        value={text}
        placeholder={placeholder}
        onChangeText={setText}
        onFocus={() => {
          // All search pages share the stored list, and one may have been opened from these results.
          dispatch(loadHistory(type));
          setTyping(true);
        }}
        onSubmit={submit}
        onCancel={() => storage.goBack(navigation, null)}
      />
      {isTyping && (
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.fill}>
          {!!text.trim() && <Row text={t('搜索“{{words}}”', { words: text })} isSearch onPress={() => submit(text)} />}
          {history.map((words) => (
            <Row key={words} text={words} onPress={() => submit(words)} />
          ))}
        </ScrollView>
      )}
      {!!keywords && (
        // A new key loads the results again, even for the same keywords.
        <View key={searches} style={isTyping ? styles.hidden : styles.fill}>
          {renderContent(keywords)}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  fill: { flex: 1 },
  hidden: { display: 'none' },
  row: {
    minHeight: 52,
    justifyContent: 'center',
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
    outlineOffset: -2,
  },
  words: { fontSize: font.value },
});
