/*
 * Searches for people while the user types and collects the tapped ones until they are confirmed.
 * Typing changes `words` at once, a timer copies the trimmed text to `asked`, and `asked` is the
 * query for which the list loads. The choice has its own state, so it can hold people from several
 * searches. It leaves the page only through the confirm button; going back drops it.
 */
import { useEffect, useState } from 'react';
import { ChoosePersonCell } from '#/choosers/people/ChoosePersonCell';
import { PickerFrame } from '#/choosers/people/PickerFrame';
import { SelectUsersView } from '#/choosers/people/SelectUsersView';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { docMarkupCommentUserSearch, type MentionUser } from '#/services/markups';
import type { Person } from '#/services/people';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import type { MentionPlace, OnMentioned } from './openMentionPicker';

interface Params extends Partial<MentionPlace> {
  /** Undefined if a web module has opened the page. The choice then has no effect. */
  onMentioned?: OnMentioned;
}

const keyOf = ({ userId }: MentionUser) => String(userId);

/** The delay between typing and searching, in milliseconds. */
const PAUSE = 300;

/** Searches for people by name, to mention them in a comment. */
export default function DocMarkupUserSearchPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params?: Params };
}) {
  const { modelVersionId = '', projectId, onMentioned } = route.params ?? {};
  const [words, setWords] = useState('');
  const [asked, setAsked] = useState('');
  // Each change cancels the timer of the previous one. Three letters typed 100 ms apart therefore
  // lead to one search, 300 ms after the third. The cleanup also stops a waiting timer when the
  // page closes.
  useEffect(() => {
    const timer = setTimeout(() => setAsked(words.trim()), PAUSE);
    return () => clearTimeout(timer);
  }, [words]);
  // Stored separately, because the next search replaces the list.
  const [chosen, choose] = useState<readonly MentionUser[]>([]);
  // Compares ids and not objects, because a repeated search can return new objects for the same
  // people.
  const without = (user: Pick<Person, 'userId'>) => chosen.filter(({ userId }) => !sameId(userId, user.userId));
  // A user is chosen if removing them shortens the list: with three chosen, two left means yes and
  // three left means no.
  const isChosen = (user: MentionUser) => without(user).length < chosen.length;
  const list = useRecords({
    // An empty name gives an empty list without a request, which covers the first render and a
    // cleared field. The page number isn't passed on to the search.
    load: (_page, name) => (name ? docMarkupCommentUserSearch(modelVersionId, name, projectId) : []),
    query: asked,
    keyOf,
  });
  // The page is left before the callback runs. An empty choice counts as no choice, so the
  // callback never gets an empty list from here.
  const confirm = () => {
    storage.goBack(navigation);
    if (chosen.length) onMentioned?.(chosen);
  };
  return (
    <PickerFrame
      title={t('选择用户')}
      placeholder={t('请输入用户名称')}
      words={words}
      onWords={setWords}
      onBack={() => storage.goBack(navigation)}
      count={chosen.length}
      actions={[{ text: t('确定'), tone: 'main', onPress: confirm }]}
      strip={
        <SelectUsersView
          selectedUsers={chosen}
          simple
          onDelete={(user) => choose(without(user))}
          emptyText={t('未选择人员')}
        />
      }
    >
      {!!asked && (
        <RecordList
          list={list}
          empty={<NoDataView text={t('未搜索到相关人员')} />}
          renderRow={({ item }) => (
            <ChoosePersonCell
              name={item.name}
              aside={item.phone}
              selected={isChosen(item)}
              onPress={() => choose(isChosen(item) ? without(item) : [...chosen, item])}
            />
          )}
        />
      )}
    </PickerFrame>
  );
}
