/*
 * Shows the rows that describe a task and, once it is submitted, the result of the visit with a
 * link to the question raised from it, if there is one. Safety records use the same history entry
 * as others, but their text moves from the entry's description into titled lines below it.
 */
import { View } from 'react-native';
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import { HistoryEntry, type InfoRow, InfoRows, InspectionProgressItemView } from '#/records';
import { predicates } from '#/rights/predicates';
import type { FixPointDetail } from '#/services/fixedPoints';
import { openBill } from '../openPages';
import { getShowDate, isSubmitted, STATE_RESULT_NORMAL, STATE_RESULT_NOT_NORMAL } from '../tasks';
import { BICYCLES, pointRows } from './PointRows';

/**
 * A missing or unknown result finds no entry here; the history entry then has an empty title and
 * no colours.
 */
const results: Record<string, { text: string; colours: (typeof stateTag)['done' | 'act'] } | undefined> = {
  [STATE_RESULT_NORMAL]: { text: '正常', colours: stateTag.done },
  [STATE_RESULT_NOT_NORMAL]: { text: '发现隐患', colours: stateTag.act },
};

const taskRows = (task: FixPointDetail): InfoRow[] => [
  { leftTitle: t('任务时间:'), content: getShowDate(task) },
  ...pointRows(task),
  { leftTitle: t('巡视人:'), content: task.userName },
  ...(task.userCompanyName ? [{ leftTitle: t('巡视单位:'), content: task.userCompanyName }] : []),
];

/**
 * Returns false for a missing count, which SafetyLines drops, but keeps zero: 0 gives '0 辆' and
 * undefined gives no line.
 */
const counted = (count: number | undefined, unit: string) => count !== undefined && `${count} ${unit}`;

/** In safety records, the counts, the text and the photos have titles. */
function SafetyLines({ task }: { task: FixPointDetail }) {
  // At other types of points both counts become false, so their lines don't appear even if the
  // task has numbers.
  const isCounted = task.pointTypeName === BICYCLES;
  const lines = [
    [t('清理僵尸车辆:'), isCounted && counted(task.cleanVehicleNum, t('辆'))],
    [t('张贴提示数量:'), isCounted && counted(task.postNoteNum, t('张'))],
    [t('现场情况描述:'), task.description],
    [t('现场照片:'), ''],
  ] as const;
  // Only false removes a line. A missing description or the empty text beside the photo title
  // still leaves the title in place.
  return lines.map(
    ([title, content]) =>
      content !== false && (
        <InspectionProgressItemView key={title} showType="line" leftTitle={title} content={content} />
      ),
  );
}

/** The result of a visit. */
function FixPointRecordInfoView({ task }: { task: FixPointDetail }) {
  const result = results[task.result ?? ''];
  // Decides where the description goes: in one place or the other, since giving it to both would
  // show it twice.
  const isSafetyRecord = predicates.isBrowseFixPointSafety();
  return (
    <HistoryEntry
      step={{
        id: task.id,
        billType: result?.text ?? '',
        colours: result?.colours,
        handlerName: task.userName,
        coperationName: task.userCompanyName,
        phone: task.phone,
        commitTime: task.commitTime,
        description: isSafetyRecord ? undefined : task.description,
        isSubject: true,
        files: task.files,
        videos: task.videos,
      }}
    >
      {isSafetyRecord && <SafetyLines task={task} />}
    </HistoryEntry>
  );
}

/** A task with its result. */
export const TaskDetails = ({ task }: { task: FixPointDetail }) => (
  <View>
    <InfoRows rows={taskRows(task)} />
    {isSubmitted(task) && (
      <>
        <InfoRows rows={[{ showType: 'line' }]} />
        <FixPointRecordInfoView task={task} />
        {!!task.questionId && (
          <InfoRows
            rows={[
              {
                showType: 'link',
                content: t('查看问题整改详情'),
                // The id is checked again because TypeScript doesn't carry the outer check into a
                // callback that runs later.
                onClick: () => task.questionId && openBill(task.questionId),
              },
            ]}
          />
        )}
      </>
    )}
  </View>
);
