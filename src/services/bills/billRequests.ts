/*
 * Builds the requests that read, write and count bills and their follow-up forms, for quality and
 * safety alike. `billRequests` closes over the service's key, path segments and checkpoint names,
 * derives every path from them and returns methods that take a project id. Reads go through
 * `requestJSON`, writes through `writeBill`. Many writes also pass a `waiting` description, put
 * together from the `names` table and the body, for the queue of unsent forms. `ofProject` adapts
 * a statistics loader so that it takes the project from the session.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { Page } from '#/transport/ask';
import { query } from '#/transport/query';
import { requestJSON } from '#/transport/request';
import type {
  AssignmentRecord,
  BillBody,
  BillDetail,
  BillInfo,
  BillTypeCode,
  RectificationRecord,
  ReviewRecord,
} from './billRecords';
import { type BillFilter, type CheckpointNames, checkpointQuery, listQuery } from './filter';
import type { Notice } from './notices';
import { writeBill } from './write';

/** Names of bills and of their follow-up forms in the queue of unsent forms. */
const names = {
  quality: {
    inspection: '质量问题',
    practice: '质量优秀做法',
    acceptance: '质量隐蔽验收',
    acceptance_new: '质量隐蔽验收',
    rectification: '质量整改单',
    review: '质量复查单',
  },
  safety: {
    inspection: '安全问题',
    practice: '安全优秀做法',
    acceptance: '安全隐蔽验收',
    acceptance_new: '安全隐蔽验收',
    rectification: '安全整改单',
    review: '安全复查单',
  },
};
/**
 * Taken from the quality names but also used to index the safety names, so both tables need the
 * same keys.
 */
type Named = keyof typeof names.quality;

/** Describes a new bill for the queue of unsent forms. */
export const waitingBill = (key: keyof typeof names, type: BillTypeCode, body: BillBody) => {
  // The default keeps the word "undefined" out of the content when a bill has no description.
  const { segmentName, buildingName, unitName, floorName, roomName, description = '' } = body;
  // Levels without a name are skipped: building "A", floor "3" and nothing else give "A-3". With
  // no level at all the result is an empty string.
  const place = [segmentName, buildingName, unitName, floorName, roomName].filter(Boolean).join('-');
  const name = t(names[key][type]);
  // An empty place adds nothing, not even its line break, so the content then starts with the
  // label.
  return {
    dataType: key,
    taskName: name,
    title: name,
    content: `${place && `${place}\n`}${t('现场内容：')}${description}`,
  };
};

/** How the server addresses one kind of bill. */
interface BillService {
  /** The first segment of its paths, and the prefix of later ones such as "qualityInventory". */
  key: 'quality' | 'safety';
  /**
   * A type without a segment is not offered by this service; `bills` throws for it.
   */
  segments: Partial<Record<BillTypeCode, string>>;
  checkpoint: CheckpointNames;
}

interface StateCount {
  qcState: string;
  count: number;
}

export interface StatsQuery {
  startDate: string;
  endDate: string;
  inspectionType?: string;
  /**
   * Zero, as a number or as text, stands for all companies; `stats` then leaves the parameter out.
   */
  constructionCompanyId?: Id;
}

/** The server's reply to a new bill. */
export interface CreatedBill {
  /**
   * Can be missing: `submitIssue`, for one, returns an empty object if the reply holds no data.
   */
  id?: Id;
  code?: string;
}

/**
 * The unfinished rectification or review of a bill, or null. The reply is kept, so that the user can continue offline.
 */
export const getBegunStep = <Step>(steps: string, inspectionId: Id) =>
  requestJSON<Step | null>(`${steps}/staged?${query({ inspectionId })}`, { kind: 'kept' });

/** The requests for bills, which are the same for quality and safety. */
export const billRequests = ({ key, segments, checkpoint }: BillService) => {
  const inProject = (projectId: Id) => `/${key}/${projectId}`;
  // Covers bills of all types, so lists, searches and counts start here, while writes use the
  // segment of one type. For quality and project 7 this is "/quality/7/qualityInventory".
  const inventory = (projectId: Id) => `${inProject(projectId)}/${key}Inventory`;
  const bills = (projectId: Id, type: BillTypeCode) => {
    const segment = segments[type];
    // Thrown while the path is built, so the caller gets it directly and not as a rejected
    // promise, and nothing is sent. Without it the path would contain "undefined".
    if (!segment) throw new Error(`no ${key} bills of type ${type}`);
    return `${inProject(projectId)}/${segment}`;
  };
  const rectifications = (projectId: Id) => `${inProject(projectId)}/${key}Rectification`;
  const reviews = (projectId: Id) => `${inProject(projectId)}/${key}Reviews`;

  // `formId` is the id of the bill to which the step belongs, not an id of the step itself.
  const waitingStep = (step: Named, { inspectionId, description }: RectificationRecord | ReviewRecord) => {
    const title = t(names[key][step]);
    return {
      dataType: key,
      formId: inspectionId,
      taskName: title,
      title,
      content: t('现场内容：') + description,
    };
  };
  // Only the first person is named in the text, even if the body assigns several. An empty list
  // gives an empty name.
  const waitingAssignment = (step: Named, { inspectionId, assignmentUsers: [person] }: AssignmentRecord) => {
    const title = t('{{name}}指派', { name: t(names[key][step]) });
    const content = t('指派给{{name}}', { name: person?.userNameTo ?? '' });
    return { dataType: key, formId: inspectionId, taskName: title, title, content };
  };

  /** Paths of the reads. The offline store uses them, too. */
  const paths = {
    list: (projectId: Id, page: number, size: number, filter?: BillFilter) =>
      `${inventory(projectId)}/all?${listQuery(checkpoint, page, size, filter)}`,
    // Only a practice is read from the path of its own type. Any other type, or none, goes through
    // the inventory, so a caller that knows just the id can still load the bill.
    detail: (projectId: Id, { id, inspectionType }: Pick<BillInfo, 'id'> & { inspectionType?: BillTypeCode }) =>
      inspectionType === 'practice' ? `${bills(projectId, 'practice')}/${id}` : `${inventory(projectId)}/${id}/detail`,
    onModel: (projectId: Id, fileId: Id) => `${inventory(projectId)}/all/model/${fileId}/elements`,
    onDrawing: (projectId: Id, fileId: Id) => `${inventory(projectId)}/all/drawings/${fileId}/drawingPositions`,
  };

  return {
    paths,
    submit: (projectId: Id, type: BillTypeCode, body: BillBody, submitKey?: string, notice?: Notice) =>
      writeBill<CreatedBill>(`${bills(projectId, type)}/commit`, {
        method: 'POST',
        body,
        submitKey,
        proof: 'id',
        notice,
        waiting: waitingBill(key, type, body),
      }),
    // Posts to the bare path, without "/commit", and passes no `waiting` description, unlike
    // `submit`.
    save: (projectId: Id, type: BillTypeCode, body: BillBody, submitKey?: string) =>
      writeBill<CreatedBill>(bills(projectId, type), { method: 'POST', body, submitKey, proof: 'id' }),
    // `formId` is added to the description because the bill exists already; `submit` has no id to
    // give.
    editSubmit: (projectId: Id, id: Id, type: BillTypeCode, body: BillBody, submitKey?: string) =>
      writeBill<CreatedBill>(`${bills(projectId, type)}/${id}/commit`, {
        method: 'PUT',
        body,
        submitKey,
        waiting: { ...waitingBill(key, type, body), formId: id },
      }),
    editSave: (projectId: Id, id: Id, type: BillTypeCode, body: BillBody, submitKey?: string) =>
      writeBill<CreatedBill>(`${bills(projectId, type)}/${id}`, { method: 'PUT', body, submitKey }),
    // `words` is optional text put before the note on the deletion. Trimming removes the space
    // that is left in front when it is empty.
    remove: (projectId: Id, type: BillTypeCode, id: Id, notice?: Notice, words = '') =>
      writeBill(`${bills(projectId, type)}/${id}`, {
        method: 'DELETE',
        notice,
        waiting: {
          dataType: key,
          formId: id,
          taskName: t('{{name}} 删除', { name: t(names[key][type]) }),
          title: t('{{name}} 删除', { name: t(names[key][type]) }),
          content: `${words} ${t('删除单据')}`.trim(),
        },
      }),

    // The path does not contain the bill; the body's `inspectionId` tells to which one the
    // rectification belongs.
    rectify: (projectId: Id, body: RectificationRecord, submitKey?: string) =>
      writeBill(`${rectifications(projectId)}/commit`, {
        method: 'POST',
        body,
        submitKey,
        waiting: waitingStep('rectification', body),
      }),
    review: (projectId: Id, body: ReviewRecord, submitKey?: string, notice?: Notice) =>
      writeBill(`${reviews(projectId)}/commit`, {
        method: 'POST',
        body,
        submitKey,
        notice,
        waiting: waitingStep('review', body),
      }),
    /** These correct or withdraw a rectification or review to which nobody has reacted yet. */
    editRectification: (projectId: Id, id: Id, body: RectificationRecord) =>
      writeBill(`${rectifications(projectId)}/${id}/commit`, { method: 'PUT', body }),
    // The bill's id comes first, before the project's, and is not sent. Keep this order in mind
    // when calling: the other methods start with the project.
    removeRectification: (_billId: Id, projectId: Id, id: Id) =>
      writeBill(`${rectifications(projectId)}/${id}`, { method: 'DELETE' }),
    editReview: (projectId: Id, id: Id, body: ReviewRecord) =>
      writeBill(`${reviews(projectId)}/${id}/commit`, { method: 'PUT', body }),
    // Takes its arguments in the same order as `removeRectification`.
    removeReview: (_billId: Id, projectId: Id, id: Id) =>
      writeBill(`${reviews(projectId)}/${id}`, { method: 'DELETE' }),
    // Looks the step up by its bill, since the caller need not know whether one was begun.
    begunRectification: (projectId: Id, billId: Id) =>
      getBegunStep<RectificationRecord>(rectifications(projectId), billId),
    begunReview: (projectId: Id, billId: Id) => getBegunStep<ReviewRecord>(reviews(projectId), billId),
    assignRectification: (projectId: Id, body: AssignmentRecord) =>
      writeBill(`${rectifications(projectId)}/assignment`, {
        method: 'POST',
        body,
        waiting: waitingAssignment('rectification', body),
      }),
    assignReview: (projectId: Id, body: AssignmentRecord) =>
      writeBill(`${reviews(projectId)}/assignment`, {
        method: 'POST',
        body,
        waiting: waitingAssignment('review', body),
      }),

    // Uses `paths.list`, so the request and the offline store agree on the address.
    list: (projectId: Id, page: number, size: number, filter?: BillFilter) =>
      requestJSON<Page<BillInfo>>(paths.list(projectId, page, size, filter)),
    search: (projectId: Id, keywords: string, page: number, size: number) =>
      requestJSON<Page<BillInfo>>(`${inventory(projectId)}/fuzzyMatchResults?${query({ keywords, page, size })}`),
    /** How many bills are in each state. */
    countStates: (projectId: Id, checkpointId?: Id, checkpointName?: string, inspectionType?: string) => {
      // The id wins over the name: id 5 sends only the id parameter, while a missing id or "0"
      // falls back to the name. `sendsBoth` has no effect here, only in `listQuery`.
      const values = { ...checkpointQuery(checkpoint, checkpointId, checkpointName), inspectionType };
      return requestJSON<StateCount[]>(`${inventory(projectId)}/all/qcState/summary?${query(values)}`);
    },
    /** How many problems and how many good examples a checkpoint has. */
    countTypes: (projectId: Id, checkpointId?: Id, checkpointName?: string) =>
      requestJSON<{ inspectionType: string; count: number }[]>(
        `${inventory(projectId)}/inspectionAndPractice/summary?${query(checkpointQuery(checkpoint, checkpointId, checkpointName))}`,
      ),
    // Passes no type, which selects the inventory's detail path.
    detail: (projectId: Id, id: Id) => requestJSON<BillDetail>(paths.detail(projectId, { id })),
    practice: (projectId: Id, id: Id) =>
      requestJSON<BillInfo>(paths.detail(projectId, { id, inspectionType: 'practice' })),
    // Takes the name of the statistic first, so that the function it returns fits the `load`
    // parameter of `ofProject`.
    stats:
      (name: string) =>
      (projectId: Id, { startDate, endDate, inspectionType, ...values }: StatsQuery) => {
        // Compared as text, because the id may be the number 0 or the string "0".
        const company = String(values.constructionCompanyId) === '0' ? undefined : values.constructionCompanyId;
        // Names each parameter, so other members of `values` never reach the query. An empty
        // company id counts as none.
        const text = query({ startDate, endDate, inspectionType, constructionCompanyId: company || undefined });
        return requestJSON<Record<string, unknown>[]>(`${inProject(projectId)}/stats/${name}?${text}`);
      },
  };
};

/** Runs a request for statistics for the current project. */
export const ofProject =
  <T>(load: (projectId: Id, values: StatsQuery) => T) =>
  (values: StatsQuery) =>
    load(storage.loadProject(), values);

/**
 * Derived from the returned object, so a change to a method's signature shows up wherever this
 * type is used.
 */
export type BillRequests = ReturnType<typeof billRequests>;
