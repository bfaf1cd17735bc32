/*
 * Lists the floors of a building and lets the user open one, or select several to move or delete.
 * The isEdit flag switches the whole page: rows become checkboxes, and the create bar gives way to
 * one with the actions for the selection. Moving and deleting share one guarded function, and the
 * selected floors are worked out anew from the list and the ticks on each render.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { AboveBar, CreateBar, FootBar, perform } from '#/records';
import {
  batchSaveFloor,
  deleteFloors,
  getFloorList,
  PROJECT_SETUP_CHANGED,
  type SetupFloor,
} from '#/services/projectSetup';
import { BarItems } from '#/widgets/header/BarItems';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';
import { Page } from '#/widgets/Page';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';
import { moveChosen } from './moveChosen';

interface Props {
  navigation: Navigator;
  route: { params: SetupParams & { buildId: Id } };
}

/** The floors of a building. Each has its own page, and several can be moved or deleted together. */
export default function FloorListPage({ navigation, route }: Props) {
  const { projectId, tenantId, buildId } = route.params;
  const list = useRecords<SetupFloor, Id>({
    load: () => getFloorList(tenantId, projectId, buildId),
    query: buildId,
    reloadOn: [PROJECT_SETUP_CHANGED],
  });
  const [isEdit, setIsEdit] = useState(false);
  const ticks = useTicks<SetupFloor>();
  // Filtering the loaded records keeps the order of the list, and a ticked floor that a reload no
  // longer contains drops out of the count, the question and the deletion.
  const chosen = list.records.filter(ticks.has);

  // Moving and deleting run through the same guard, so that one does not start during the other.
  // With nothing chosen, no request is made and the result is false.
  const change = useOneAtATime(
    async (work: () => Promise<unknown>, failed: string) =>
      chosen.length > 0 && (await perform(work, { busy: t('...'), failed })),
  );
  // Returns a handler for one direction, with -1 for up and 1 for down.
  const move = (step: 1 | -1) => () =>
    void change(async () => {
      // All floors are saved together with their order, so load their current state first.
      const floors = await getFloorList(tenantId, projectId, buildId);
      // The ticks are tested against floors from a new load, so they must recognise a floor
      // without relying on the same object. With floors A, B, C, D and B and C ticked, a step of
      // -1 first swaps B with A and then C with A, which saves B, C, A, D.
      await batchSaveFloor(tenantId, projectId, buildId, moveChosen(floors, ticks.has, step));
    }, t('保存失败'));
  const remove = async () => {
    // The ids and the records compared below come from the same render, before the deletion.
    // Deleting 3 of 3 floors ends the selection, while 2 of 3 leaves it on.
    const ids = chosen.map(({ id }) => id);
    const isDone = await change(() => deleteFloors(tenantId, projectId, buildId, ids), t('删除失败'));
    // There is nothing left to select.
    if (isDone && ids.length === list.records.length) setIsEdit(false);
  };
  const question = {
    title: t('楼层及其信息将被删除'),
    text: `“${chosen.map(({ name }) => name).join('，')}”\n${t('信息删除后将不可恢复，确定删除吗？')}`,
    confirm: t('删除'),
  };
  // Called without a floor, this opens the form for a new one.
  const open = (item?: SetupFloor) =>
    storage.pushNext(navigation, 'FloorInfoPage', { projectId, tenantId, buildId, item });
  // The ticks are cleared in both directions, so each selection starts empty.
  const toggleEdit = () => {
    ticks.set([]);
    setIsEdit(!isEdit);
  };
  // While nothing is ticked, the bar shows just the count of 0 and no actions.
  const editBar = (
    <FootBar
      note={t('已选{{count}}项', { count: chosen.length })}
      actions={
        chosen.length
          ? [
              { text: t('删除'), tone: 'danger', question, onPress: () => void remove() },
              { text: t('上移'), tone: 'second', onPress: move(-1) },
              { text: t('下移'), tone: 'second', onPress: move(1) },
            ]
          : []
      }
    />
  );
  return (
    <Page
      navigation={navigation}
      title={t('楼层信息')}
      right={
        list.records.length > 0 && <BarItems.RightBarItem text={isEdit ? t('取消') : t('选择')} onPress={toggleEdit} />
      }
    >
      <AboveBar bar={isEdit ? editBar : <CreateBar onPress={() => open()} />}>
        <RecordList
          list={list}
          contentStyle={inColumn.form}
          renderRow={({ item }) => (
            <EntryRow
              title={item.name}
              note={item.code}
              checked={isEdit ? ticks.has(item) : undefined}
              onPress={() => (isEdit ? ticks.toggle(item) : open(item))}
            />
          )}
        />
      </AboveBar>
    </Page>
  );
}
