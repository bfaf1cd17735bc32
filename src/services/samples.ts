/*
 * Reads the samples of a project and their evaluations, and submits evaluations, through the
 * shared request helpers. The paths nest: the list path is extended by the id of a sample, and
 * that by the id of an evaluation, so a request needs the ids of all levels above its target.
 * Callers pass these ids and the content in one object, which is split here into path and body.
 */
import type { Id } from '#/core/ids';
import { readPage, readRecord, send } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import type { AttachmentRecord } from '#/transport/uploads';
import type { BillFileRecord } from './bills';
import type { LinkedBill } from './bills/linkRequests';

/** A part of the building that is built first, as the model for all others. */
export interface Sample {
  id: Id;
  name?: string;
  sampleTypeName?: string;
  position?: string;
  constructionCompanyName?: string;
  solutionFiles?: Partial<AttachmentRecord>[];
  state?: string;
  /** The next evaluation. */
  nextStep?: string;
  /** The person who evaluates for the construction firm. */
  constructionUserId?: Id;
  reviewers?: { userId?: Id; evaluationId?: Id; passed?: boolean }[];
  reviewerEvaluationComplete?: boolean;
  /** The person who makes the final decision. */
  responsibleUserId?: Id;
  finalEvaluationId?: Id;
}

export interface SampleEvaluation {
  id: Id;
  evaluationType: string;
  description?: string;
  /** False if the evaluation is only saved. */
  passed?: boolean;
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  creatorName?: string;
  createTime?: number;
  qualityInspectionInfo?: LinkedBill;
}

export interface SampleDetail {
  acceptanceInfo: Sample;
  evaluationInfos?: SampleEvaluation[];
}

interface OfSample {
  projectId: Id;
  id: Id;
}

/**
 * `evaluationId` is needed only where an existing evaluation is read or changed; a new one is
 * posted without it.
 */
type OfEvaluation = OfSample & { evaluationId: Id };

const samples = (projectId: Id) => `/quality/${projectId}/sampleProject/acceptances`;
const sample = ({ projectId, id }: OfSample) => `${samples(projectId)}/${id}`;

/** Removes empty values, which must not filter anything. */
const withoutEmpty = (values: QueryValues): QueryValues =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => (Array.isArray(value) ? value.length > 0 : value !== '')),
  );

interface SampleQuery {
  projectId: Id;
  page: number;
  size: number;
  name?: string;
  constructionCompanyId?: Id;
  sampleTypeId?: Id;
  states?: readonly string[];
  sources?: readonly string[];
}

/**
 * A `name` of '' or `states` of [] is dropped from the query, whereas a page of 0 would stay.
 */
export const getSampleProjectList = ({ projectId, page, size, ...filter }: SampleQuery) => {
  const { name, constructionCompanyId, sampleTypeId, states, sources } = filter;
  return readPage<Sample>(
    samples(projectId),
    withoutEmpty({ page, size, name, constructionCompanyId, sampleTypeId, states, sources }),
  );
};

export const getSampleProjectDetail = (place: OfSample) => readRecord<SampleDetail>(sample(place));

/**
 * Posts a new evaluation below the sample. `props` alone becomes the body; the remaining ids go
 * into the path.
 */
export const updateSampleProjectInfo = ({ props, ...place }: OfSample & { props: object }, submitKey?: string) =>
  send<{ id: Id }>('POST', `${sample(place)}/evaluation`, props, submitKey, 'id');

/**
 * Project 2001, sample 5 and evaluation 7 give
 * `/quality/2001/sampleProject/acceptances/5/evaluation/7`.
 */
const evaluation = ({ evaluationId, ...place }: OfEvaluation) => `${sample(place)}/evaluation/${evaluationId}`;

export const getSaveSamplePrjectInfo = (place: OfEvaluation) => readRecord<SampleEvaluation>(evaluation(place));

/**
 * Changes an evaluation at its own path, so no second one is added.
 */
export const updateEditSampleProjectInfo = (
  { props, ...place }: OfEvaluation & { props: object },
  submitKey?: string,
) => send('PUT', evaluation(place), props, submitKey);
