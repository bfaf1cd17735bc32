/*
 * Lets the user pick a person in three ways that all end in the same choose function. Without a
 * search text the page shows recent people and the departments, and a department opens
 * ChooseDeptMemberPage with choose as its callback. With a text it shows the matching members
 * instead. Choosing stores the person as recent, closes the page and then calls the callback from
 * the route parameters.
 */
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { ItemAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, radius, size, space } from '#/core/tokens';
import { InfoHeading } from '#/records';
import type { Member } from '#/services/organisation';
import { AppText } from '#/widgets/AppText';
import { Page } from '#/widgets/Page';
import { SearchField } from '#/widgets/search/SearchField';
import { Departments } from './Departments';
import { MemberList } from './MemberList';
import { findMembers, forgetRecentPeople, recentPeople, rememberPerson } from './members';

/** Milliseconds without typing after which the search starts. */
const TYPING_PAUSE = 300;

/** The typed text, after the user has stopped typing. */
function useTyped(text: string): string {
  // Starts with the given text at once; later changes arrive trimmed and after the pause.
  const [typed, setTyped] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setTyped(text.trim()), TYPING_PAUSE);
    // Stops the previous timer when the text changes or the page closes. With "a" typed at 0 ms
    // and "ab" at 200 ms, the first timer never fires and "ab" arrives at 500 ms, so one search
    // runs instead of two.
    return () => clearTimeout(timer);
  }, [text]);
  return typed;
}

interface RecentProps {
  people: readonly Member[];
  chosenId?: Id;
  onChoose: (person: Member) => void;
  onForget: () => void;
}

/**
 * Behaves as a group of radio buttons, although a press chooses the person and leaves the page at
 * once.
 */
const RecentPeople = ({ people, chosenId, onChoose, onForget }: RecentProps) => (
  <View style={styles.block}>
    <View style={styles.heading}>
      <InfoHeading text={t('最近使用')} />
      <ItemAction icon="icon_doc_delete" label={t('清除最近使用')} onPress={onForget} />
    </View>
    <View role="radiogroup" style={styles.chips}>
      {people.map((person) => {
        // The choice is compared by userId, which is what the confirmer field passes as chosenId,
        // and not by the id used as the list key.
        const isChosen = sameId(person.userId, chosenId);
        return (
          <Pressable
            key={person.id}
            role="radio"
            aria-checked={isChosen}
            style={[styles.chip, isChosen && { backgroundColor: AppTheme.btnPrimaryColor }]}
            onPress={() => onChoose(person)}
          >
            <AppText style={[styles.name, isChosen && styles.chosen]}>{person.name}</AppText>
          </Pressable>
        );
      })}
    </View>
  </View>
);

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: {
      /** The person chosen so far. */
      chosenId?: Id;
      callback: (person: Member) => void;
    };
  };
}

/**
 * The user chooses who confirms that a problem is solved: a recent person, a member of a department, or a search
 * result.
 */
export default function ChooseSystemDeptPage({ navigation, route }: Props) {
  const { chosenId, callback } = route.params;
  const [words, setWords] = useState('');
  // Lags behind words, which is why the condition below tests both. Emptying the field brings back
  // the lists at once, although keywords still holds the old text for 300 ms. After the first
  // letters the lists stay until keywords is filled.
  const keywords = useTyped(words);
  // The function itself is passed, so React calls it for the first render and not again on later
  // ones.
  const [recent, setRecent] = useState(recentPeople);
  // Also runs for a person chosen in ChooseDeptMemberPage, which has closed itself by then. Thus
  // members of departments are remembered like search results, and one choice closes both pages.
  const choose = (person: Member) => {
    rememberPerson(person);
    storage.goBack(navigation, route.key);
    callback(person);
  };
  return (
    <Page navigation={navigation} title={t('选择确认人')}>
      <View style={styles.column}>
        <SearchField value={words} placeholder={t('请输入')} onChangeText={setWords} style={styles.search} />
        {words.trim() && keywords ? (
          <MemberList
            load={() => findMembers(keywords)}
            query={keywords}
            emptyText={t('暂无搜索结果')}
            chosenId={chosenId}
            hasDepartments
            onChoose={choose}
          />
        ) : (
          <ScrollView keyboardShouldPersistTaps="handled">
            {recent.length > 0 && (
              <RecentPeople
                people={recent}
                chosenId={chosenId}
                onChoose={choose}
                onForget={() => {
                  forgetRecentPeople();
                  // The state is separate from the stored list, so it must be emptied too for the
                  // block to disappear.
                  setRecent([]);
                }}
              />
            )}
            <View style={styles.block}>
              <InfoHeading text={t('全部人员')} />
              <Departments
                onOpen={(deptItem) =>
                  storage.pushNext(navigation, 'ChooseDeptMemberPage', { deptItem, chosenId, callback: choose })
                }
              />
            </View>
          </ScrollView>
        )}
      </View>
    </Page>
  );
}

/**
 * The names in the chips can be short, so a minimum width and height keep them large enough to
 * press.
 */
const styles = StyleSheet.create({
  column: { ...inColumn.form, flex: 1 },
  search: { marginHorizontal: space.settings, marginVertical: 10, backgroundColor: color.white },
  block: { marginBottom: 10, backgroundColor: color.white },
  heading: { flexDirection: 'row', justifyContent: 'space-between' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, paddingHorizontal: space.row, paddingBottom: 12 },
  chip: {
    minWidth: size.target,
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.card,
    backgroundColor: color.line,
  },
  name: { color: color.text, fontSize: font.value, textAlign: 'center' },
  chosen: { color: color.white },
});
