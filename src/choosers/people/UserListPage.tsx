/*
 * Loads the people for one `item`, lets the user search and choose among them, and hands the
 * result to item.onUserSelected. The reply is kept in the store through useAnswers and becomes a
 * branch, from which the flat list, the search result and the visible rows are derived. Each
 * change of the choice goes through change, which also confirms at once if one tap is enough.
 * Otherwise the button at the bottom confirms.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { useAnswers } from './answers';
import { askToHandOver } from './askToHandOver';
import { choiceOf, inListOrder, sameUnit } from './choice';
import type { Person, UserListItem } from './chooserParams';
import { loadPeople } from './firms';
import { type Branch, peopleOf, toEntries } from './groups';
import { PeopleList } from './PeopleList';
import { PickerFrame } from './PickerFrame';
import { SelectUsersView } from './SelectUsersView';
import { useChoice } from './useChoice';
import { useClosing } from './useClosing';
import { useGroups } from './useGroups';
import { usePeopleSearch } from './usePeopleSearch';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { item: UserListItem } };
}

/**
 * Serves as a marker as well as a default: content compares with this very object to tell "no
 * reply yet" from a reply without people.
 */
const nobody: Branch = { groups: [], people: [] };

const textsOf = ({ name, phone, title }: Person) => ({
  name: name ?? '',
  note: phone,
  aside: title,
});
/** For lists without group titles, which would show the firm. */
const textsWithFirm = (person: Person) => ({
  ...textsOf(person),
  aside: [person.title, person.coperationName].filter(Boolean).join('\n'),
});

/** Lets the user choose people from the firms on the project. */
export default function UserListPage({ navigation, route }: Props) {
  const { item } = route.params;
  const { single = false, section = false, selectedUsers } = item;
  const { answers, ask } = useAnswers('userListReducer');
  const [choice, setPeople] = useChoice(selectedUsers, sameUnit);
  const [words, setWords] = useState('');
  const [isOpen, toggle] = useGroups();

  // ask ignores a key that is pending or answered, so running this again sends no second request.
  // A failure frees the key, which lets the retry button use the same function.
  const load = useCallback(() => void ask('people', () => loadPeople(item)), [ask, item]);
  useEffect(load, [load]);
  const { branch = nobody, error } = answers.people ?? {};
  // Includes the people of closed groups, so search and "choose all" reach them too.
  const listed = useMemo(() => peopleOf(branch), [branch]);
  const found = usePeopleSearch(listed, words);
  // A search result replaces the groups with one flat list. An empty result is still an array, so
  // it gives no rows instead of falling back to the whole branch.
  const entries = useMemo(
    () => toEntries(found ? { groups: [], people: found } : branch, { isOpen }),
    [found, branch, isOpen],
  );

  const close = useClosing(navigation, route.key);
  const confirm = (people: readonly Person[]) =>
    close(() => item.onUserSelected(inListOrder(choiceOf(people, sameUnit), listed)));
  /** A single person is chosen with one tap, without confirmation. */
  const isQuick = single || !!item.config?.quickSelect;
  // confirm receives the new people directly, because `choice` in this render still holds the
  // selection from before the tap.
  const change = (people: readonly Person[]) => {
    setPeople(people);
    if (isQuick) confirm(people);
  };
  const { people } = choice;
  // Compares by identity, so it needs the record held in the choice and not the one from the list.
  // pick therefore passes on what choice.find returned.
  const remove = (person: Person) => change(people.filter((one) => one !== person));
  // The order of the cases matters: handing over asks first and then replaces the whole choice, a
  // single choice replaces it at once, and only a multiple choice toggles the person.
  const pick = (person: Person) => {
    const chosen = choice.find(person);
    if (item.handsOver) askToHandOver(person, () => change([person]));
    else if (single) change([person]);
    else if (chosen) remove(chosen);
    else change([...people, person]);
  };
  // During a search this adds just the people found and keeps those chosen before. With A chosen
  // and A and B found, the result is A and B.
  const chooseAll = () => change([...people, ...(found ?? listed).filter((person) => !choice.find(person))]);

  // The error comes first: a failed answer has no branch, so the next check would show the loading
  // view and the user could not retry.
  const content = () => {
    if (error) return <FailedView error={error} onRetry={load} />;
    if (branch === nobody) return <LoadingView />;
    if (!entries.length) return <NoDataView text={found && t('未找到匹配的数据')} />;
    return (
      <PeopleList
        entries={entries}
        single={single}
        isChosen={(person) => !!choice.find(person)}
        textsOf={section && !found ? textsOf : textsWithFirm}
        onPick={pick}
        onToggle={toggle}
      />
    );
  };

  return (
    <PickerFrame
      title={item.title ?? t('人员')}
      onBack={() => close()}
      count={people.length}
      actions={
        isQuick
          ? undefined
          : [
              { text: t('全选'), onPress: chooseAll },
              { text: t('确定'), tone: 'main', onPress: () => confirm(people) },
            ]
      }
      strip={
        item.showSelectedUser && (
          <SelectUsersView
            selectedUsers={people}
            simple={item.simple ?? true}
            getShowName={item.getShowName}
            onDelete={remove}
            emptyText={t('未选择人员')}
          />
        )
      }
      words={words}
      onWords={setWords}
    >
      {content()}
    </PickerFrame>
  );
}
