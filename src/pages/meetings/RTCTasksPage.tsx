/*
 * Lists the inspection tasks of the current project, and opens the meeting of a task from its
 * card. The card notes the chosen room and passes on a topic; the list reloads when that topic
 * reports, so a task that changed during the meeting is fetched again.
 */
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { namedTopic } from '#/platform/events';
import { RecordCard } from '#/records';
import { type AcquisitionTask, getAcquisitionTasks } from '#/services/meetings';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { Page } from '#/widgets/Page';
import { chooseRoom } from './chosenRoom';

/** Topic on which pages that the list opened report that they have closed. */
const topic = 'Lum_Glasses_Work_Tasks_hardware';
/**
 * Built once outside the component, so the list gets the same array on each render.
 */
const reloadOn = [namedTopic(topic)];

/**
 * The Chinese texts double as translation keys. The card shows the translated text and receives
 * the untranslated one as `stateMeaning`. A status that is not listed here gives an empty text.
 */
const states = { notStarted: '未开始', inProgress: '进行中' };

/** A task for a remote inspection. Lists of menus show this view, too. */
export function RtcGroupListCellView({ item: { value: item } }: { item: { value: AcquisitionTask } }) {
  const { id, roomId, name = '', taskStatus = 'notStarted', acquisitionPurposeName = '', creatorId } = item;
  // The arrow function passes only the time, because `map` would otherwise hand over the index as
  // a second argument.
  const [begin, end] = [item.beginCheckTime, item.endCheckTime].map((time) => formatUnixtimestampSimple(time));
  const open = () => {
    // Opening a task already expresses the wish to enter, so the room is noted before the page
    // opens. Both the card and its action button come through here.
    chooseRoom(roomId);
    storage.pushNext(null, 'RTCPage', {
      item: { roomId, id, creatorId, userKey: id },
      noticeKey: topic,
      title: name,
    });
  };
  return (
    <RecordCard
      title={`${acquisitionPurposeName} ${name}`.trim()}
      isName
      icon="icon_time_black"
      state={t(states[taskStatus] ?? '')}
      stateMeaning={states[taskStatus]}
      lines={[`${t('创建人：')}${item.creatorName ?? ''}`, `${t('时段：')}${begin} - ${end}`, item.description]}
      onPress={open}
      actions={[{ text: t('进入巡检会议'), tone: 'main', onPress: open }]}
    >
      {item.files?.[0] && <ThumbnailImage objectId={item.files[0].objectId} />}
    </RecordCard>
  );
}

/** The project's tasks for remote inspections. */
export function RTCTasksPage({ navigation }: { navigation: Navigator }) {
  // The project is read at each load rather than once, so a reload uses the project that is stored
  // at that time.
  const list = useRecords({
    load: (page) => getAcquisitionTasks(storage.loadProject(), page),
    query: null,
    reloadOn,
  });
  return (
    <Page navigation={navigation} title={t('远程巡检待办')}>
      <RecordList
        list={list}
        cardWidth={380}
        renderRow={({ item }) => <RtcGroupListCellView item={{ value: item }} />}
      />
    </Page>
  );
}
