/*
 * Supplies what BatchAssignmentPage needs to hand the user's waiting tasks to one colleague: how
 * to load them, draw a card, show the button, choose a person and send the request. Choosing a
 * person first asks the server for the user's firm and then opens the user list, whose callback
 * passes the chosen person on. The assign step gets that person with the tasks and answers true
 * only once the server has accepted.
 */
import { useState } from 'react';
import type { Person, UserListItem } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { tasksChanged } from '#/offline/fixedPoints/changes';
import { FootBar } from '#/records';
import { BatchAssignmentPage } from '#/records/menuLists/BatchAssignmentPage';
import { TickedCard } from '#/records/menuLists/TickedCard';
import { reloadAfterLostReply } from '#/records/reloadAfterLostReply';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import { assignFixPointTasks, type FixPointTask } from '#/services/fixedPoints';
import { getCurrentUserCoperationCorps } from '#/services/projects';
import { isUndecided } from '#/transport/RequestError';
import { requireData, serverMessage } from '#/transport/request';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { FixPointService } from './FixPointService';
import { FixPointInspectionListCell } from './list/FixPointInspectionListCell';
import { STATE_WAITING } from './tasks';

export { GroupDataListView as FixPointInspectionAssignmentDataView } from '#/records/menuLists/GroupDataListView';

/** The button to hand over the selected tasks, if the user has the right. */
export const FixPointInspectionBatchAssignmentView = ({ doAssignmentAction }: { doAssignmentAction: () => void }) =>
  predicates.hasFixPointBatchAssignmentAuthority() ? (
    <FootBar actions={[{ text: t('批量分派'), tone: 'main', onPress: doAssignmentAction }]} />
  ) : null;

interface CellProps {
  item: FixPointTask;
  checked: boolean;
  onCheck: () => void;
}

/**
 * The rest properties carry checked and onCheck on to TickedCard, so the selection stays with the
 * page and the card holds no state. With readOnly the inner card gets no action buttons.
 */
export const FixPointInspectionListAssignmentCell = ({ item, ...ticked }: CellProps) => (
  <TickedCard label={item.name} {...ticked}>
    <FixPointInspectionListCell item={item} readOnly />
  </TickedCard>
);

/** The user's open tasks. Tasks with an unsent record on this device can't be handed over. */
const loadUserTasks = async (): Promise<FixPointTask[]> =>
  (await FixPointService.getOpenTasks(storage.loadProject(), [STATE_WAITING])).filter(
    ({ userId, unsent }) => isMe(userId) && !unsent,
  );

/** Lets the user choose a colleague from the same firm. */
async function chooseColleague(navigation: Navigator, take: (person: Person) => void): Promise<void> {
  Toast.loading('', 20);
  try {
    // Wrapping and flattening accepts one firm as well as a list of firms, and the first one
    // counts. An empty list leaves firm undefined, and the user type then falls back to 'SGDW'.
    const [firm] = [requireData(await getCurrentUserCoperationCorps(storage.loadProject()))].flat();
    Toast.hide();
    const item: UserListItem = {
      selectedUsers: [],
      single: true,
      handsOver: true,
      section: false,
      userTypes: [firm?.coperationAuthEnum || 'SGDW'],
      filter: ({ deptId, userId }, _isCurrentUser, ownFirm) => sameId(deptId, ownFirm?.deptId) && !isMe(userId),
      // An empty selection gives no person, and then nothing is handed over.
      onUserSelected: ([person]) => person && take(person),
    };
    storage.pushNext(navigation, 'UserListPage', { item });
  } catch (error) {
    Toast.hide();
    showFailure(`${t('获取当前用户信息失败！')}${serverMessage(error, error instanceof Error ? error.message : '')}`);
  }
}

/** Hands the user's open tasks over to a colleague. */
export function FixPointInspectionAssignmentPage(props: { navigation: Navigator; route: { key: string } }) {
  // The initializer runs once per mount, so the time stays the same through later renders and
  // retries. Opening the page again gives a new time and thus new keys.
  const [openedAt] = useState(() => Date.now());
  const assign = async (tasks: FixPointTask[], person: Person) => {
    const { userId } = person;
    if (!userId) return false;
    // The order counts in the key below: opened at 1000, person 7 and tasks 3 and 5 give
    // '1000-7-3-5', but tasks 5 and 3 give '1000-7-5-3'.
    const taskIds = tasks.map(({ id }) => id);
    Toast.loading(t('正在执行'), 0);
    try {
      // A retry with the same person and tasks uses the same key, so it doesn't hand them over twice.
      const submitKey = [openedAt, userId, ...taskIds].join('-');
      await assignFixPointTasks({ userIdTo: userId, userNameTo: nameOf(person), taskIds, files: [] }, submitKey);
    } catch (error) {
      Toast.hide();
      showFailure(reasonOf(error, t('提交失败')));
      // After an undecided failure the server may have moved the tasks already, so what is on
      // screen can be out of date.
      if (isUndecided(error)) reloadAfterLostReply();
      return false;
    }
    Toast.success(t('提交成功'), 1.5);
    tasksChanged();
    return true;
  };
  return (
    <BatchAssignmentPage
      {...props}
      load={loadUserTasks}
      reloadOn={['UPDATE_STATE_EDIT']}
      renderCell={(cell) => <FixPointInspectionListAssignmentCell {...cell} />}
      renderButton={(doAssignmentAction) => <FixPointInspectionBatchAssignmentView {...{ doAssignmentAction }} />}
      choosePerson={(take) => chooseColleague(props.navigation, take)}
      assign={assign}
    />
  );
}
