/*
 * Shows people from several sources as one list and returns the chosen ones to the caller.
 * `sourcesOf` supplies the groups, their contents are loaded on demand into `answers`, and the
 * list is rebuilt from both and from the groups that are open. Typing replaces this tree with
 * matches among the loaded people, followed by the results of server searches. Picks and removals
 * go through `change`, and `confirm` closes the page with the caller's callback. The exported
 * pages differ only in their look and in `unfolded`.
 */
import { useEffect, useMemo, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { useHasReachedServer } from '#/transport/network/connection';
import { NoDataView } from '#/widgets/NoDataView';
import { useAnswers } from './answers';
import { askToHandOver } from './askToHandOver';
import type { PersonTexts } from './ChoosePersonCell';
import { choiceOf, idOf, sameUser } from './choice';
import type { ChoosePersonParams, Person } from './chooserParams';
import { type PeopleGroup, peopleOf, toEntries } from './groups';
import { maskPhone } from './maskPhone';
import type { Look } from './OrgGroupView';
import { sourcesOf, withoutDuplicates } from './organisations';
import { PeopleList } from './PeopleList';
import { PickerFrame } from './PickerFrame';
import { SelectUsersView } from './SelectUsersView';
import { useChoice } from './useChoice';
import { useClosing } from './useClosing';
import { useGroups } from './useGroups';
import { usePeopleSearch } from './usePeopleSearch';

/** Time without typing before the server is searched, in milliseconds. */
const TYPING_PAUSE = 300;

interface Props {
  navigation: Navigator;
  route: { key: string; params: ChoosePersonParams };
}

interface Variant {
  /** Shows the project's people first and open. Only the caller's filter decides who is shown. */
  unfolded?: boolean;
  look: Look;
}

/**
 * `withUnit` asks for the person's unit in the row itself. For the unit "North", 'classic' appends
 * it to the name in brackets, while 'V5' puts it on the right, on a second line below the role.
 */
const textsIn: Record<Look, (person: Person, withUnit: boolean) => PersonTexts> = {
  classic: ({ name, deptName, roleName, phone }, withUnit) => ({
    name: withUnit && deptName ? `${name}（${deptName}）` : (name ?? ''),
    note: roleName,
    aside: maskPhone(phone),
  }),
  // The phone number appears only if the edition allows it, and the title stands in for a missing
  // role.
  V5: ({ name, deptName, roleName, title, phone }, withUnit) => ({
    name: name ?? '',
    note: EditionConfig.choosePersonPageConfig().showPhone ? maskPhone(phone) : undefined,
    aside: [roleName || title, withUnit && deptName].filter(Boolean).join('\n'),
  }),
};

/** Lets the user choose people from the organisations of the tenant and from the project. */
function OrganisationPicker({ navigation, route, unfolded = false, look }: Props & Variant) {
  const { params } = route;
  const { multipleChoose = true, hideUsers, filter } = params;
  // Takes effect only on the unfolded pages; the others ignore the parameter.
  const hideGroup = unfolded && !!params.hideGroup;
  const { answers, ask } = useAnswers('orgUserListReducer');
  const [choice, setPeople] = useChoice(params.users, sameUser);
  const [words, setWords] = useState('');
  const [isOpen, toggle] = useGroups();
  const close = useClosing(navigation, route.key);

  const isOffline = !useHasReachedServer();
  const { tree, search } = useMemo(() => sourcesOf(params, unfolded, isOffline), [params, unfolded, isOffline]);
  const isOffered = useMemo(() => {
    const hidden = choiceOf(hideUsers ?? [], sameUser);
    // The caller's filter counts only on the unfolded pages. Only an explicit false hides a
    // person, so a filter that returns nothing keeps everybody.
    return (person: Person) => !hidden.find(person) && (!unfolded || filter?.(person) !== false);
  }, [hideUsers, filter, unfolded]);

  // Search the loaded people at once, also by pronunciation. The server finds the others.
  const atHand = useMemo(() => {
    // Answers without a branch have no people to offer yet. The same person can occur in several
    // answers, so duplicates are dropped afterwards.
    const loaded = Object.values(answers).flatMap(({ branch }) => (branch ? peopleOf(branch) : []));
    return loaded.filter(withoutDuplicates()).filter(isOffered);
  }, [answers, isOffered]);
  const found = usePeopleSearch(atHand, words);
  const keywords = words.trim();
  const searches = useMemo(() => (keywords ? search(keywords) : []), [keywords, search]);

  const entries = useMemo(() => {
    if (!found) {
      // Without titles, the same person from two sources would look like a duplicate.
      const isNew = hideGroup ? withoutDuplicates() : () => true;
      // `isNew` remembers whom it has seen and must therefore run last. Otherwise a record that is
      // turned down here could block an acceptable record of the same person from another source.
      // Inactive people are left out unless the page is unfolded, where the filter decides.
      const isShown = (person: Person) => (unfolded || person.active !== false) && isOffered(person) && isNew(person);
      return toEntries(tree, { answers, isOpen, isShown });
    }
    // Shared by both lists below. The loaded matches go first, so a person who is at hand and also
    // in the server's answer is shown once, among the matches.
    const isNew = withoutDuplicates();
    const matches = toEntries({ groups: [], people: found }, { isShown: isNew });
    const others = { groups: searches, people: [] };
    return [...matches, ...toEntries(others, { answers, isShown: (person) => isOffered(person) && isNew(person) })];
  }, [found, searches, tree, answers, isOpen, isOffered, unfolded, hideGroup]);

  // Load open groups and the project's people at once, but a search only after the user has stopped typing.
  useEffect(() => {
    const askFor = (groups: readonly PeopleGroup[]) => {
      // The effect runs again whenever `answers` changes, so groups that already have an answer
      // must be skipped or they would be requested over and over.
      for (const group of groups) if (group.ask && !answers[group.key]) void ask(group.key, group.ask);
    };
    const open = entries.flatMap((entry) => (entry.kind === 'answer' ? [entry.group] : []));
    // Search groups are also waiting for an answer, but they are taken out here so that they do
    // not bypass the typing pause.
    askFor([...open.filter((group) => !searches.includes(group)), ...tree.groups]);
    // Each change clears the timer and starts it anew: after "a" and, 200 ms later, "ab", only
    // "ab" is searched, 300 ms after the second key.
    const timer = setTimeout(() => askFor(searches), TYPING_PAUSE);
    return () => clearTimeout(timer);
  }, [entries, tree, searches, answers, ask]);

  const textsOf = (person: Person) => {
    // Search results and lists with hidden groups have no group titles to show where a person
    // belongs, so the row names the unit.
    const texts = textsIn[look](person, !!found || hideGroup);
    return person.active === false ? { ...texts, name: `${texts.name}（${t('已停用')}）` } : texts;
  };
  const { people } = choice;
  // The caller gets a copy of the list. Going back calls `close` without a callback, so the caller
  // does not learn of the changes made until then.
  const confirm = (chosen: readonly Person[]) => close(() => params.callback?.([...chosen]));
  const change = (chosen: readonly Person[]) => {
    setPeople(chosen);
    // With single choice there is no confirm button, so the change itself ends the page. This
    // includes a removal, which then returns the list without that person.
    if (!multipleChoose) confirm(chosen);
  };
  // Compares objects, not ids, so it needs the record held in `choice`. That is why `pick` passes
  // `chosen` and not the person from the list, which may be another record of the same user.
  const remove = (person: Person) => change(people.filter((one) => one !== person));
  const pick = (person: Person) => {
    const chosen = choice.find(person);
    // A copy, so that setting the id leaves the loaded record as it is.
    const added = { ...person, id: idOf(person) };
    // Handing over replaces the whole choice with this person, even if several can be chosen, and
    // does not deselect someone who is already chosen.
    if (params.handsOver) askToHandOver(person, () => change([added]));
    else if (!multipleChoose) change([added]);
    else if (chosen) remove(chosen);
    else change([...people, added]);
  };

  return (
    <PickerFrame
      title={params.pageTitle ?? ''}
      onBack={() => close()}
      count={people.length}
      actions={multipleChoose ? [{ text: t('确定'), tone: 'main', onPress: () => confirm(people) }] : undefined}
      strip={<SelectUsersView selectedUsers={people} simple onDelete={remove} emptyText={t('未选择人员')} />}
      words={words}
      onWords={setWords}
      placeholder={t(EditionConfig.choosePersonPageConfig().placeholder)}
    >
      {entries.length ? (
        <PeopleList
          entries={entries}
          single={!multipleChoose}
          look={look}
          isChosen={(person) => !!choice.find(person)}
          textsOf={textsOf}
          onPick={pick}
          onToggle={toggle}
          onRetry={({ key, ask: load }) => load && void ask(key, load)}
        />
      ) : (
        <NoDataView text={found && t('未搜索到相关用户')} />
      )}
    </PickerFrame>
  );
}

export const ChoosePersonPage = (props: Props) => <OrganisationPicker {...props} look="classic" />;
export const ChoosePersonPageUnfold = (props: Props) => <OrganisationPicker {...props} look="classic" unfolded />;
export const ChoosePersonPageV5 = (props: Props) => <OrganisationPicker {...props} look="V5" />;
export const ChoosePersonPageUnfoldV5 = (props: Props) => <OrganisationPicker {...props} look="V5" unfolded />;
