import { useState } from 'react';
import type { Person } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { formatUnixtimestamp, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { FootBar } from '#/records';
import { BatchAssignmentPage } from '#/records/menuLists/BatchAssignmentPage';
import { type CellRecord, GroupListCellView } from '#/records/menuLists/GroupListCellView';
import { mayRectify } from '#/records/menuLists/patrolRights';
import { TickedCard } from '#/records/menuLists/TickedCard';
import { Tellan_Project_Patrol_Inspection_For_Mobile as patrolModule } from '#/rights/moduleCodes';
import { loadModuleRights } from '#/rights/pageRights';
import { hasPatrolInspectionBatchAssignmentAuthority } from '#/rights/predicates/companyPatrol';
import { getPatrols, type PatrolInfo, patrolPath } from '#/services/patrols';
import { chooseAssignee } from '../steps/chooseAssignee';
import { usePatrolCommit } from '../usePatrolCommit';

/** The button that assigns the ticked records, for users with the right to do so. */
export const PatrolInspectionBatchAssignmentView = ({ doAssignmentAction }: { doAssignmentAction: () => void }) =>
  hasPatrolInspectionBatchAssignmentAuthority() ? (
    <FootBar actions={[{ text: t('批量分派'), tone: 'main', onPress: doAssignmentAction }]} />
  ) : null;

/** A card without actions, because users only tick it here. */
class PlainCard extends GroupListCellView {
  override renderActionBar() {
    return null;
  }
  override renderEntryTipText() {
    return null;
  }
}

interface CellProps {
  item: PatrolInfo;
  checked: boolean;
  onCheck: () => void;
}

export function PatrolInspectionAssignmentCellView({ item, checked, onCheck }: CellProps) {
  const shown = { showTime: formatUnixtimestamp(item.updateTime), qcStateShow: toQcStateShow(item.qcState), index: 0 };
  return (
    <TickedCard label={item.description} checked={checked} onCheck={onCheck}>
      <PlainCard item={{ key: String(item.id), value: { ...item, ...shown } as CellRecord }} index={0} />
    </TickedCard>
  );
}

const SIZE = 200;

/** Loads all records that the user has to rectify, page by page. */
async function loadUserPatrols(): Promise<PatrolInfo[]> {
  await loadModuleRights(patrolModule);
  const own: PatrolInfo[] = [];
  for (let page = 0, isLast = false; !isLast; page += 1) {
    const query = { page, size: SIZE, qcState: ['unrectified'], sources: ['MINE'] };
    const { content, last = true } = await getPatrols(storage.loadProject(), query);
    own.push(...content.filter(mayRectify));
    isLast = last;
  }
  return own;
}

/** The page on which users assign their open rectifications to another person. */
export function PatrolInspectionAssignmentPage(props: { navigation: Navigator; route: { key: string } }) {
  const commit = usePatrolCommit();
  const [openedAt] = useState(() => Date.now());
  /** Assigns one record after another. If one is refused, the remaining ones stay with the user. */
  const assign = async (records: PatrolInfo[], person: Person) => {
    const userIdTo = person.userId ?? person.id;
    const assignmentUsers = [{ userIdTo, userNameTo: nameOf(person) }];
    // The user may open a message about another project before the last one is sent.
    const projectId = storage.loadProject();
    let isAgreed = false;
    for (const { id, inspectionType = '' } of records) {
      const path = `${patrolPath(projectId, inspectionType, id)}/rectification/assignment`;
      const submitKey = `${id}-${openedAt}-${userIdTo}`;
      const body = { inspectionId: id, assignmentUsers };
      const reply = await commit({ path, body, submitKey, title: t('任务分派'), formId: id, isAgreed });
      if (!reply) return false;
      isAgreed ||= !!reply.isQueued;
    }
    return true;
  };
  return (
    <BatchAssignmentPage
      {...props}
      load={loadUserPatrols}
      reloadOn={['MY_TO_DO_LIST']}
      renderCell={(cell) => <PatrolInspectionAssignmentCellView {...cell} />}
      renderButton={(doAssignmentAction) => <PatrolInspectionBatchAssignmentView {...{ doAssignmentAction }} />}
      choosePerson={(take) => chooseAssignee(props.navigation, take)}
      assign={assign}
    />
  );
}
