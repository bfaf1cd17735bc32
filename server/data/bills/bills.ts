import type { Bill, Step } from '../../bills/record';
import { buildings, type Floor, segments } from '../buildings';
import { firms } from '../firms';
import { projects } from '../projects';

const hour = 3_600_000;
const day = 24 * hour;

type Fate = 'unrectified' | 'unreviewed' | 'reviewed' | 'sentBack' | 'overdue' | 'practice' | 'acceptance' | 'staged';

/** Configures the bills of one service. */
interface BillSeeds {
  firstId: number;
  prefix: string;
  /** Number of bills in the first project and in each of the others. */
  amounts: [first: number, others: number];
  /** The histories of the bills, used in turn. */
  fates: readonly Fate[];
  photo: BillFile;
  /** Returns what was checked and found. */
  finding: (index: number, isPractice: boolean, floor: Floor | undefined) => Partial<Bill> & { description: string };
}

type BillFile = Bill['files'][number];

const states: Record<Fate, Bill['qcState']> = {
  unrectified: 'unrectified',
  unreviewed: 'unreviewed',
  reviewed: 'reviewed',
  sentBack: 'unrectified',
  overdue: 'unrectified',
  practice: 'reviewed',
  acceptance: 'accepted',
  staged: 'staged',
};

const stepsBefore: Partial<Record<Fate, Step['billType'][]>> = {
  unreviewed: ['整改'],
  reviewed: ['整改', '复查'],
  sentBack: ['整改', '复查'],
};

export const photo = (objectId: string, name: string) => ({ objectId, name, extension: 'png' });
const mended = photo('ob-2', '整改后.png');

/**
 * The owner's inspector creates bills, the contractor rectifies, and the supervisor reviews. Small tenants have only
 * one firm.
 */
function peopleOf(projectId: string, startedAt: number) {
  const all = firms(startedAt).filter((one) => one.projectId === projectId);
  const [first] = all;
  return (unit: string) => {
    const firm = all.find((one) => one.coperationAuthEnum === unit) ?? first;
    const person = firm?.coperationRoles[0];
    if (!firm || !person) throw new Error(`project ${projectId} has nobody for ${unit}`);
    return { ...person, firm };
  };
}

/** Creates bills of all types with their steps, spread over the site and the last months. */
export const makeBills = (startedAt: number, seeds: BillSeeds): Bill[] => {
  const { fates } = seeds;
  const allBuildings = buildings(startedAt);
  const allSegments = segments(startedAt);

  return projects(startedAt).flatMap(({ id: projectId, name: projectName }, project) => {
    const find = peopleOf(projectId, startedAt);
    const [inspector, responsible, reviewer] = [find('NBDW'), find('SGDW'), find('JLDW')];
    const ownBuildings = allBuildings.filter((one) => one.projectId === projectId);

    return Array.from({ length: seeds.amounts[project === 0 ? 0 : 1] }, (_, index): Bill => {
      const id = seeds.firstId + project * 1000 + index;
      const fate = fates[index % fates.length] as Fate;
      const building = ownBuildings[index % ownBuildings.length] as (typeof ownBuildings)[number];
      const floor = building.floors[index % building.floors.length];
      const commitTime = startedAt - Math.floor(index / 4) * 12 * hour - (index + 1) * 600_000;
      const isPractice = fate === 'practice';
      const isProblem = !isPractice && fate !== 'acceptance';
      const { rectificationDescription, flawLevel, ...finding } = seeds.finding(index, isPractice, floor);
      const daysLeft = fate === 'overdue' ? -3 : 3 + (index % 5);
      const deadline = new Date(startedAt + daysLeft * day).setHours(0, 0, 0, 0);

      const steps = (stepsBefore[fate] ?? []).map((billType, place): Step => {
        const handler = billType === '整改' ? responsible : reviewer;
        const sendsBack = fate === 'sentBack' && billType === '复查';
        return {
          id: id * 10 + place,
          billType,
          handlerId: handler.userId,
          handlerName: handler.name,
          handlerTitle: handler.title,
          phone: handler.phone,
          coperationName: handler.firm.coperationName,
          commitTime: commitTime + (place + 1) * 120_000,
          description: billType === '整改' ? '已按要求整改' : sendsBack ? '整改不到位，请重新整改' : '复查合格',
          files: billType === '整改' ? [mended] : [],
          videos: [],
          attachmentFiles: [],
          lastRectificationDate: sendsBack ? deadline : null,
          delayed: false,
        };
      });

      return {
        id,
        code: `${seeds.prefix}_${projectId}_${String(index + 1).padStart(3, '0')}`,
        projectId,
        projectName,
        inspectionType: isPractice ? 'practice' : fate === 'acceptance' ? 'acceptance' : 'inspection',
        qcState: states[fate],
        steps,
        createTime: commitTime,
        commitTime,
        updateTime: steps.at(-1)?.commitTime ?? commitTime,
        creatorId: inspector.userId,
        creatorName: inspector.name,
        inspectionUserTitle: inspector.title,
        inspectionUserPhone: inspector.phone,
        inspectionCompanyId: inspector.firm.deptId,
        inspectionCompanyName: inspector.firm.coperationName,
        constructionCompanyId: responsible.firm.deptId,
        constructionCompanyName: responsible.firm.coperationName,
        segmentId: building.segmentId,
        segmentName: allSegments.find((one) => one.id === building.segmentId)?.name,
        buildingId: building.id,
        buildingName: building.name,
        floorId: floor?.id,
        floorName: floor?.name,
        ...finding,
        ...(fate === 'acceptance' && { description: `${floor?.name}${finding.qualityCheckpointName}已按图施工` }),
        needRectification: isProblem,
        multiReview: false,
        ...(isProblem && {
          rectificationDescription,
          flawLevel,
          lastRectificationDate: deadline,
          responsibleUserId: responsible.userId,
          responsibleUserName: responsible.name,
          responsibleUserTitle: responsible.title,
          responsibleUserPhone: responsible.phone,
        }),
        reviewers: isProblem
          ? [{ userId: reviewer.userId, userName: reviewer.name, reviewed: fate === 'reviewed' }]
          : [],
        notificationUsers: [],
        assignmentUsers: [],
        reviewAssignmentUsers: [],
        files: index % 5 === 4 ? [] : [seeds.photo],
        videos: [],
        attachmentFiles: [],
        rectificationNotices: [],
      };
    });
  });
};
