import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { menuConfiguration } from '#/records/menuLists/configuration';
import {
  getStandardToDoList,
  getToDoList,
  MY_TO_DO_LIST,
  PAGE_TYPE_STANDARD_TODO,
  PAGE_TYPE_TODO,
  type ToDoItem,
  todoSlots,
} from '#/records/todo';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { ToDoCell } from './ToDoCell';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string; pageType?: string; menuId?: Id } };
}

/** Everything in the project that waits for the user. Each feature provides its own cards. */
export default function MyToDoListPage({ navigation, route }: Props) {
  const { title, menuId, pageType = menuConfiguration(menuId).config.pageType } = route.params ?? {};
  const fetch = pageType === PAGE_TYPE_STANDARD_TODO ? getStandardToDoList : getToDoList;
  const list = useRecords({
    load: (_page, projectId) =>
      new Promise<ToDoItem[]>((resolve, reject) => {
        // The request answers through a callback, while the list needs a promise. A failure
        // rejects it. The page number is ignored, so each load asks for the same list.
        void fetch({ projectId }, (items, failure) => (failure ? reject(failure) : resolve(items)));
      }),
    query: storage.loadProject(),
    reloadOn: [MY_TO_DO_LIST, 'TASK_APPROVAL_LIST'],
    // The type is part of the key, so two records with id 7 but different types stay apart.
    keyOf: ({ toDoType, id }) => `${toDoType}-${id}`,
  });
  useEffect(() => {
    // The slot may be empty, in which case nothing happens. A failure is only logged and does not
    // disturb the list.
    if (pageType === PAGE_TYPE_TODO) todoSlots.keepFixPointTasks?.().catch((error) => logError('kept visits', error));
  }, [pageType]);
  return (
    <Page navigation={navigation} title={title ?? t('我的待办')}>
      <RecordList
        list={list}
        cardWidth={380}
        contentStyle={styles.list}
        renderRow={({ item }) => <ToDoCell item={item} />}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
