/*
 * Shows the user's own waiting tasks, lets him tick some and sends them to a colleague. The list
 * and the ticks are separate states that meet when the button is pressed: the ids are collected
 * first, then the user list opens, and its callback starts the request. Success closes the page
 * and announces the change, while a failure leaves page and ticks in place for another try.
 */
import { useRef } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { Person, UserListItem } from '#/pages/common/people/records';
import { isMe } from '#/rights/persons';
import { assignFixPointTasks, type FixPointTask, getFixPointInspectionPageList } from '#/services/fixedPoints';
import { getCurrentUserCoperationCorps } from '#/services/projects';
import { requireData, serverMessage } from '#/services/request';
import { tellFailure, toastServerMessage } from '#/services/tellFailure';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { Toast } from '#/widgets/Toast';
import { tasksChanged } from '../changes';
import { isSubmitted, STATE_WAITING } from '../tasks';
import { FixPointInspectionAssignmentDataView } from './FixPointInspectionAssignmentDataView';
import { FixPointInspectionBatchAssignmentView } from './FixPointInspectionBatchAssignmentView';

const SIZE = 200;

/** The user's own tasks that still wait, from all pages: most of those that the server lists belong to others. */
async function loadOwnTasks(): Promise<FixPointTask[]> {
  const projectId = storage.loadProject();
  const own: FixPointTask[] = [];
  // Pages count from 0, and pages starts at 1 so that the first request goes out. If the reply
  // then says 3, pages 1 and 2 follow; a reply without totalPages counts as 1 and ends the loop.
  for (let page = 0, pages = 1; page < pages; page += 1) {
    const query = { projectId, state: STATE_WAITING, page, size: SIZE, deptId: projectId };
    const { content = [], totalPages = 1 } = requireData(await getFixPointInspectionPageList(query));
    // State and owner are checked here again for each task, and tasks that count as submitted are
    // left out, so only those still open can be ticked.
    own.push(...content.filter((task) => isMe(task.userId) && sameId(task.state, STATE_WAITING) && !isSubmitted(task)));
    pages = totalPages;
  }
  return own;
}

/** Lets the user choose one colleague of his own firm. */
async function chooseColleague(navigation: Navigator, take: (person: Person) => void): Promise<void> {
  Toast.loading('', 20);
  try {
    // The reply may be one firm or a list of them; flattening treats both alike and takes the
    // first.
    const [firm] = [requireData(await getCurrentUserCoperationCorps(storage.loadProject()))].flat();
    Toast.hide();
    const item: UserListItem = {
      selectedUsers: [],
      single: true,
      section: false,
      userTypes: [firm?.coperationAuthEnum || 'SGDW'],
      // Leaves out the user himself, as handing tasks to oneself would change nothing.
      filter: ({ deptId, userId }, _isCurrentUser, ownFirm) => sameId(deptId, ownFirm?.deptId) && !isMe(userId),
      onUserSelected: ([person]) => person && take(person),
    };
    storage.pushNext(navigation, 'UserListPage', { item });
  } catch (error) {
    Toast.hide();
    tellFailure(`${t('获取当前用户信息失败！')}${serverMessage(error, error instanceof Error ? error.message : '')}`);
  }
}

/** Hands the user's open tasks over to a colleague. */
export function FixPointInspectionAssignmentPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { key: string };
}) {
  // The loader takes no page number because it gathers all pages itself.
  const list = useRecords({ load: loadOwnTasks, query: null, reloadOn: ['UPDATE_STATE_EDIT'] });
  const ticks = useTicks<FixPointTask>();
  // A ref changes at once, without waiting for a render, so a second call made right after the
  // first already sees it.
  const isSending = useRef(false);

  const assign = async ({ userId, userName, name }: Person, taskIds: FixPointTask['id'][]) => {
    if (!userId || isSending.current) return;
    isSending.current = true;
    Toast.loading(t('正在执行'), 0);
    try {
      // Only a null or undefined userName gives way to name; an empty one is sent as it is.
      await assignFixPointTasks({ userIdTo: userId, userNameTo: userName ?? name ?? '', taskIds, files: [] });
      storage.goBack(navigation, route.key);
      Toast.success(t('提交成功'), 1.5);
      tasksChanged();
    } catch (error) {
      Toast.hide();
      toastServerMessage(error, t('提交失败'));
    }
    // Reached after success and after a caught failure alike; without it, a failed attempt would
    // block the next one.
    isSending.current = false;
  };
  const choose = () => {
    // Starting from the loaded records means that a ticked task which has since left the list is
    // not sent. The ids are fixed here, before the user list opens, so later ticks don't change
    // this request.
    const taskIds = list.records.filter(ticks.has).map(({ id }) => id);
    if (!taskIds.length) return Toast.info(t('未选择数据'));
    void chooseColleague(navigation, (person) => void assign(person, taskIds));
  };
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        title={t('批量分派')}
        left={<BarItems.LeftBarItem text={t('全选')} onPress={() => ticks.set(list.records)} />}
        right={<BarItems.RightBarItem text={t('取消')} onPress={() => storage.goBack(navigation, route.key)} />}
      />
      <FixPointInspectionAssignmentDataView list={list} ticks={ticks} />
      <FixPointInspectionBatchAssignmentView doAssignmentAction={choose} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
