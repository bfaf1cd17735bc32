/*
 * Loads one task and shows its state, any problem with its unsent record, and its details in a
 * common frame. The header and the band take their colour from the same state tag. The frame also
 * gets the loading state, the error and the ways to retry and refresh, so it is drawn even before
 * there is a task.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, Notice, StateBand } from '#/records';
import { FOLLOWED } from '#/services/bills/notices';
import { useRecord } from '#/widgets/lists/useRecord';
import { FixPointService } from '../FixPointService';
import type { TaskPlace } from '../openPages';
import { pageActions } from '../taskActions';
import { getStateTag } from '../tasks';
import { TaskDetails } from './TaskDetails';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { params: TaskPlace } };
}

/** A visit to a point: the responsible person and the result. */
export default function FixPointInspectionDetailPage({ navigation, route }: Props) {
  const { inspectionId, projectId } = route.params.params;
  const {
    record: task,
    isLoading,
    error,
    retry,
    reload,
  } = useRecord({
    // Both ids come from the route, and the load runs again when either topic below is sent.
    load: () => FixPointService.getFixPointInspectionDetail(projectId, inspectionId),
    query: null,
    reloadOn: ['UPDATE_STATE_DETAIL', FOLLOWED],
  });
  // Stays undefined until the task is there, so title colour and actions must cope with its
  // absence.
  const state = task && getStateTag(task);
  const tint = state?.colours.text;
  return (
    <DetailFrame
      title={t('定点巡视')}
      headerColor={tint}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      onRefresh={reload}
      isLoading={isLoading}
      actions={task ? pageActions(navigation, task) : []}
    >
      {task && (
        <>
          <StateBand text={state?.text ?? ''} tint={tint ?? ''} />
          <Notice text={task.unsent?.problem} />
          <TaskDetails task={task} />
        </>
      )}
    </DetailFrame>
  );
}
