import { useEffect, useRef, useState } from 'react';
import { formatDate, toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { perform, type RecordAction, sendFromCard } from '#/records';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { predicates } from '#/rights/predicates';
import type { Stage } from '#/services/dashboards/buildingPlans';
import { commitInternalNode, getInternalNode, type InternalNode } from '#/services/dashboards/internalPlans';
import type { StageSegment } from '#/services/projects/api';
import { PendingView } from '#/transport/network/PendingView';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { getOwnDepartmentIds, ownDepartmentsIfKnown } from '../membership';
import { openNodes, publishInternalNodes } from '../toDo';
import { InternalNodeListView } from './InternalNodeListView';
import { placeOf } from './node';

const MODULE = 'Tellan_Project_Internal_Node_For_Mobile';

interface Props {
  navigation: Navigator;
  route: { params?: { data?: { segmentData?: StageSegment; projectData?: Stage } } };
}

/**
 * Finishes a node. Its card stays in place, since the next one, perhaps of the same name, would move under the thumb.
 */
const finish = async (node: InternalNode, day?: Date) => {
  let saved: InternalNode | undefined;
  const work = async () => {
    saved = await commitInternalNode(node.projectId, node.id, formatDate(day, 'yyyy-MM-dd'));
  };
  const send = async () => {
    const isDone = await perform(work, { busy: t('提交中'), failed: t('提交失败') });
    // Reload the lists even after an error, since another user may have finished the node already.
    publishInternalNodes();
    return isDone;
  };
  // The reply does not have to contain the node.
  await sendFromCard(node, send, async () => (saved?.id ? saved : getInternalNode(node)));
};

/** The actions for a node. Users finish their own departments' nodes; some may set the finish date of any node. */
const actionsFor =
  (own: readonly Id[]) =>
  (node: InternalNode): RecordAction[] => {
    const isOwn = own.some((id) => sameId(id, node.responsibleDeptId));
    if (!node.actualEndDate && isOwn && predicates.isInternalNodeModifySelf()) {
      const isEdit = node.state === 'UNFINISHED' || node.state === 'IN_PROGRESS';
      return [
        { text: t('现场照片'), onPress: () => storage.pushNext(null, 'NodePicturePage', { item: node, isEdit }) },
        {
          text: t('未完成反馈'),
          tone: node.uncompletedFeedback?.reason ? undefined : 'return',
          onPress: () => storage.pushNext(null, 'NodeReasonPage', { item: node }),
        },
        {
          text: t('任务完成'),
          tone: 'main',
          question: {
            title: t('是否确定任务完成?'),
            text: `${placeOf(node)} ${node.name}`,
            confirm: t('确定'),
            cancel: t('再想想'),
          },
          onPress: () => void finish(node),
        },
      ];
    }
    if (!predicates.isInternalNodeModifyAll()) return [];
    const choose = () =>
      openDatePicker({
        title: [node.name, t('修改完成时间')].filter(Boolean).join(' '),
        value: toDate(node.actualEndDate),
        max: new Date(),
        onPick: (day) => void finish(node, day),
      });
    return [{ text: t('修改完成时间'), onPress: choose }];
  };

/** The nodes that the user's departments have to finish soon, or all nodes of a site section. */
export default function InternalNodePage({ navigation, route }: Props) {
  const { data } = route.params ?? {};
  const { segmentData: segment, projectData: project } = data ?? {};
  const isToDo = !segment || !project;
  // The user may have joined another department. The nodes of the known ones are shown meanwhile.
  const [isCurrent, setCurrent] = useState(false);
  useEffect(() => {
    if (isToDo) {
      getOwnDepartmentIds(true).then(
        () => setCurrent(true),
        (error) => logError('departments', error),
      );
    }
  }, [isToDo]);
  /** Departments or rights couldn't be loaded, so buttons are missing. They are loaded again together with the list. */
  const isIncomplete = useRef(false);
  // A message may open this page before the departments and rights are loaded.
  const {
    record: own,
    error,
    retry,
    reload,
  } = useRecord({
    load: async () => {
      const [departments, rights] = await Promise.all([
        isToDo ? getOwnDepartmentIds() : ownDepartmentsIfKnown(),
        AuthorityUtil.getModuleAuthTargets(storage.enterprise, MODULE).catch((error) => logError('rights', error)),
      ]);
      isIncomplete.current = !departments.length || !rights;
      return departments;
    },
    query: null,
    marker: isCurrent,
  });
  const params = isToDo
    ? { ...openNodes(), responsibleDepts: own }
    : {
        segmentIds: [segment.id],
        projectIds: [segment.projectId],
        projectNames: project.projectName ? [project.projectName] : [],
      };
  return (
    <Page navigation={navigation} title={data ? t('内控节点列表') : t('待办内控节点')}>
      {own ? (
        <InternalNodeListView
          params={params}
          actionsOf={actionsFor(own)}
          onReload={() => isIncomplete.current && reload()}
        />
      ) : (
        <PendingView error={error} onRetry={retry} />
      )}
    </Page>
  );
}
