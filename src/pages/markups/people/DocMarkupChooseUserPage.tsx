/*
 * Lets the user tick members of one firm and hands them to the callback from the route. The
 * members are loaded for `deptId`, put in alphabetical order and grouped by letter, and these
 * sections feed both the list and the letter bar. The ticks are held apart from the records, and
 * rows, select-all button and confirmation all consult them, so they agree on who is chosen.
 */
import { useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChoosePersonCell } from '#/choosers/people/ChoosePersonCell';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { inAlphabet, type Lettered } from '#/core/pinyin/nameLetters';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/records';
import type { MentionUser } from '#/services/markups';
import { getMembersList } from '#/services/organisation';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { LetterBar } from '#/widgets/lists/LetterBar';
import { SectionedList, type SectionedListHandle } from '#/widgets/lists/SectionedList';
import { groupRows } from '#/widgets/lists/sections';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { DateGroupHeaderView } from '#/widgets/rows/DateGroupHeaderView';
import type { OnMentioned } from './openMentionPicker';

interface Props {
  navigation: Navigator;
  route: { params?: { deptId?: Id; onMentioned?: OnMentioned } };
}

/**
 * The letter serves as the section key and heading; the rest is what the callback receives.
 */
type Member = MentionUser & Lettered;

/**
 * Records, rows and ticks must share this key, because it is what links a tick to its person.
 */
const keyOf = ({ userId }: Member) => String(userId);

const load = async (deptId: Id): Promise<Member[]> => {
  const members = await getMembersList(deptId);
  // A member without a `userId` is identified by `id`: `{ id: 7 }` gives `userId` 7, while `{ id:
  // 7, userId: 9 }` keeps 9. The default replaces undefined only, not null.
  return inAlphabet(members.map(({ id, userId = id, name = '', phone }) => ({ userId, name, phone })));
};

/** The people of a firm, sorted by name. */
export default function DocMarkupChooseUserPage({ navigation, route }: Props) {
  const { deptId = 0, onMentioned } = route.params ?? {};
  const list = useRecords({ load: () => load(deptId), query: deptId, keyOf });
  const { records, loading, error, retry } = list;
  const ticks = useTicks(keyOf);
  const rows = useRef<SectionedListHandle>(null);
  // Grouped again only when the records change, so ticking a person doesn't rebuild the sections.
  const sections = useMemo(() => groupRows(records, ({ letter }) => letter), [records]);
  // `every` is true for an empty array. Without the length check, the button would offer to clear
  // the choice before anyone is loaded.
  const areAllChosen = records.length > 0 && records.every(ticks.has);

  const confirm = () => {
    // Close the list of firms too.
    storage.pop(navigation, 2);
    // Filtering the sections returns the people in the order in which they are shown, not the
    // order in which they were ticked. If nobody is ticked, both pages close and the callback
    // isn't called.
    const chosen = sections.flatMap(({ data }) => data).filter(ticks.has);
    if (chosen.length) onMentioned?.(chosen);
  };
  return (
    <View style={styles.page}>
      <PageHeader title={t('选择用户')} onBack={() => storage.goBack(navigation)} />
      {loading !== undefined && !records.length && <LoadingView />}
      {!!error && <FailedView error={error} onRetry={retry} />}
      <View style={styles.body}>
        <SectionedList
          ref={rows}
          sections={sections}
          rowKey={keyOf}
          extraData={ticks.keys}
          renderTitle={({ section }) => <DateGroupHeaderView text={section.key} />}
          renderRow={({ item }) => (
            <ChoosePersonCell name={item.name} selected={ticks.has(item)} onPress={() => ticks.toggle(item)} />
          )}
          style={styles.list}
        />
        <LetterBar list={rows} sections={sections} />
      </View>
      <FootBar
        actions={[
          { text: areAllChosen ? t('取消全选') : t('全选'), onPress: () => ticks.set(areAllChosen ? [] : records) },
          { text: t('确定'), tone: 'main', onPress: confirm },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  body: { ...inColumn.form, flex: 1, flexDirection: 'row' },
  list: { flex: 1 },
});
