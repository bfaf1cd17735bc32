/*
 * Lets a user tick records in a list and hand the ticked ones to one person. The caller supplies
 * the loading, the drawing and the assignment itself, while the page holds the list and the ticks.
 * The caller's button runs `choose`, which collects the ticked records, asks for a person and
 * passes both to `send`.
 */
import type { ReactNode } from 'react';
import type { Person } from '#/choosers/people/chooserParams';
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { AnyTopic } from '#/platform/events';
import { BarItems } from '#/widgets/header/BarItems';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { useOneAtATime } from '#/widgets/useOneAtATime';

interface Assignable {
  id?: Id;
  updateTime?: number;
  createTime?: number;
}

interface CellProps<T> {
  item: T;
  checked: boolean;
  onCheck: () => void;
}

interface Props<T extends Assignable> {
  navigation: Navigator;
  route: { key: string };
  /** Loads the records that this user may hand over. */
  load: () => Promise<T[]>;
  reloadOn?: readonly AnyTopic[];
  renderCell: (cell: CellProps<T>) => ReactNode;
  /** Draws the button if the user may use it. */
  renderButton: (doAssignmentAction: () => void) => ReactNode;
  /**
   * Has to call `take` with the chosen person. Until it does, nothing is sent.
   */
  choosePerson: (take: (person: Person) => void) => unknown;
  /** Returns whether all records were handed over. If not, the user was told why. */
  assign: (records: T[], person: Person) => Promise<boolean>;
}

/**
 * `||` falls back to the creation time if `updateTime` is missing or 0. Ten characters are the
 * length of a yyyy-MM-dd date.
 */
const dayOf = ({ updateTime, createTime }: Assignable): string =>
  formatUnixtimestamp(updateTime || createTime).slice(0, 10);

/** Hands several records over to another person. */
export function BatchAssignmentPage<T extends Assignable>({ navigation, route, ...settings }: Props<T>) {
  const { load, reloadOn, renderCell, renderButton, choosePerson, assign } = settings;
  const list = useRecords<T, null>({ load, query: null, reloadOn });
  const ticks = useTicks<T>();
  const close = () => storage.goBack(navigation, route.key);

  const send = useOneAtATime(async (records: T[], person: Person) => {
    // If `assign` returns false, the page stays open.
    if (await assign(records, person)) close();
  });
  const choose = () => {
    // Goes through the list's present records, so a ticked record that a reload has removed is not
    // handed over.
    const ticked = list.records.filter(ticks.has);
    if (!ticked.length) return Toast.info(t('未选择数据'));
    // `ticked` was fixed before the chooser opened, so later changes to the ticks do not affect
    // what is sent.
    choosePerson((person) => void send(ticked, person));
  };
  return (
    <Page
      navigation={navigation}
      title={t('批量分派')}
      left={<BarItems.LeftBarItem text={t('全选')} onPress={() => ticks.set(list.records)} />}
      right={<BarItems.RightBarItem text={t('取消')} onPress={close} />}
    >
      <RecordList
        list={list}
        titleOf={dayOf}
        cardWidth={380}
        renderRow={({ item }) => renderCell({ item, checked: ticks.has(item), onCheck: () => ticks.toggle(item) })}
      />
      {renderButton(choose)}
    </Page>
  );
}
