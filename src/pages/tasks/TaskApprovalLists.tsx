/*
 * Provides two pages over one shared list of tasks: those that wait for approval, and those
 * already handled. They differ in their default title and in the request they pass to the list.
 * The first can also show a button that leads to the second, if the edition asks for it.
 */
import { StyleSheet } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { type ApprovalTask, getDoneTaskApprovalList } from '#/services/tasks';
import { getTaskApprovalList } from '#/services/todo';
import { BarItems } from '#/widgets/header/BarItems';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { TaskApprovalListCell } from './TaskApprovalListCell';

interface Props {
  navigation: Navigator;
  /**
   * A title given by the route replaces the page's default one.
   */
  route: { params?: { title?: string } };
}

interface ListProps {
  navigation: Navigator;
  /**
   * Both requests must fit this shape, because the list passes the project and page as one object
   * and reads the tasks from `content`.
   */
  load: (place: { projectId: string | number; page: number }) => Promise<{ content: ApprovalTask[] }>;
}

function TaskApprovalListView({ navigation, load }: ListProps) {
  // The reload name is also used by the list of all to-dos, so a change announced under it
  // concerns both lists. Unlike that list, this one passes the page number on to the request.
  const list = useRecords({
    load: (page, projectId) => load({ projectId, page }),
    query: storage.loadProject(),
    reloadOn: ['TASK_APPROVAL_LIST'],
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      contentStyle={styles.list}
      renderRow={({ item }) => <TaskApprovalListCell item={item} navigation={navigation} />}
    />
  );
}

/** The tasks that wait for the user's approval. */
export const TaskApprovalListPage = ({ navigation, route }: Props) => (
  <Page
    navigation={navigation}
    title={route.params?.title ?? t('审批待办')}
    right={
      EditionConfig.isShowDoneList?.() && (
        <BarItems.RightBarItem
          text={t('已办记录')}
          onPress={() => storage.pushNext(navigation, 'TaskApprovalDoneListPage')}
        />
      )
    }
  >
    <TaskApprovalListView navigation={navigation} load={(place) => getTaskApprovalList(place)} />
  </Page>
);

/** The tasks in which the user took part. */
export const TaskApprovalDoneListPage = ({ navigation, route }: Props) => (
  <Page navigation={navigation} title={route.params?.title ?? t('已办记录')}>
    <TaskApprovalListView navigation={navigation} load={getDoneTaskApprovalList} />
  </Page>
);

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
