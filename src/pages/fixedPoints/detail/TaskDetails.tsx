import { View } from 'react-native';
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import { HistoryEntry, type InfoRow, InfoRows } from '#/pages/common/records';
import { predicates } from '#/rights/predicates';
import type { FixPointDetail } from '#/services/fixedPoints';
import { openBill } from '../openPages';
import { pointRows } from '../record/PointRows';
import { BICYCLES } from '../record/visitFields';
import { getShowDate, isSubmitted, STATE_RESULT_NORMAL, STATE_RESULT_NOT_NORMAL } from '../tasks';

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

const counted = (title: string, count: number | undefined, unit: string): InfoRow[] =>
  count === undefined ? [] : [{ leftTitle: title, content: `${count} ${unit}` }];

const countRows = ({ pointTypeName, cleanVehicleNum, postNoteNum }: FixPointDetail): InfoRow[] =>
  predicates.isBrowseFixPointSafety() && pointTypeName === BICYCLES
    ? [...counted(t('清理僵尸车辆:'), cleanVehicleNum, t('辆')), ...counted(t('张贴提示数量:'), postNoteNum, t('张'))]
    : [];

/** What somebody has found at the point. */
export function FixPointRecordInfoView({ task }: { task: FixPointDetail }) {
  const result = results[task.result ?? ''];
  return (
    <>
      <InfoRows rows={countRows(task)} />
      <HistoryEntry
        step={{
          id: task.id,
          billType: result?.text ?? '',
          colours: result?.colours,
          handlerName: task.userName,
          coperationName: task.userCompanyName,
          phone: task.phone,
          commitTime: task.commitTime,
          description: task.description,
          isSubject: true,
          files: task.files,
          videos: task.videos,
        }}
      />
    </>
  );
}

/** A task with what came of it. */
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
                onClick: () => task.questionId && openBill(null, task.questionId),
              },
            ]}
          />
        )}
      </>
    )}
  </View>
);
