/*
 * Answers requests for bills from the device: lists, summaries, details and the places of
 * inspections. A request path runs through a table of patterns, and the groups of the first match
 * go to the function beside it. Lists and summaries take the known bills, with waiting forms
 * applied, and narrow them by the query of the path. Undefined on the way up means that the device
 * has no answer, whereas an empty list is one. Unsent records are also added to replies of the
 * server. Nothing takes effect before answerFromBills has put these functions into the shared
 * slots.
 */
import {
  QC_STATE_ACCEPTED,
  QC_STATE_DELAYED,
  QC_STATE_QUALIFIED,
  QC_STATE_REVIEWED,
  QC_STATE_STAGED,
  QC_STATE_UNQUALIFIED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  QC_STATE_WAIT_FOR_TRACK,
} from '#/core/constants';
import { sameId } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import type { BillInfo } from '#/services/bills';
import { billSlots } from '#/services/bills/slots';
import { worksOffline } from '#/transport/network/connection';
import type { JsonReply } from '#/transport/request';
import { userFolder } from '../dataFolders';
import { isSent } from '../projectQueues';
import { recordAnswers } from '../storedReplies';
import { inventory, isOfOtherProject, lists, patrols, places, practices } from './addresses';
import { billOnPage, detailWithForms, localRecord, newBills, unseenForms, withForms } from './billsWithForms';
import { formAnswers, withWaiting } from './inspectionForms';
import { knownBill, knownRows, noteChange, noteReply, unopenedBill } from './knownRecords';
import { pageOf, Query, selectBills } from './selectBills';

type Service = 'quality' | 'safety' | 'measurement' | 'projectInspection';
type Stored = () => Promise<JsonReply<unknown>>;

/** All bills of a service that the device knows. Undefined if it knows none, which differs from an empty list. */
const knownBills = async (service: Service) => {
  const [rows, forms] = await Promise.all([knownRows(service), unseenForms(service)]);
  if (!rows.length && !forms.length) return undefined;
  // Rows overwrite forms under the same key, so a bill with both appears once, and as its row has
  // it. Keys are text, since 7 and '7' would be two entries of a Map. A form without a bill on its
  // page leaves undefined here unless a row fills it.
  const known = new Map(forms.map((form) => [String(form.formId), billOnPage(form)?.inspectionInfo]));
  for (const bill of rows) known.set(String(bill.id), bill);
  const bills = [...known.values()].filter((bill) => bill !== undefined);
  return withForms(bills, forms);
};

const states = [
  QC_STATE_STAGED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  QC_STATE_DELAYED,
  QC_STATE_REVIEWED,
  QC_STATE_ACCEPTED,
  QC_STATE_QUALIFIED,
  QC_STATE_UNQUALIFIED,
];
const waitingForMe = 'qcState=unrectified&qcState=unreviewed&sources=MINE&sources=CC&sources=REVIEWER';

/** Lists of patrols put several values into one parameter, and "MINE" means everything that concerns the user. */
const patrolQuery = (text: string): string =>
  text
    .replace(/([^&=]+)=([^&]*)/g, (_pair, name: string, values: string) =>
      values
        .split(/,|%2C/)
        .map((value) => `${name}=${value}`)
        .join('&'),
    )
    .replace('sources=MINE', 'sources=MINE&sources=CC&sources=REVIEWER');

/**
 * For patrols, sources=MINE%2CCC first becomes sources=MINE&sources=CC, and then
 * sources=MINE&sources=CC&sources=REVIEWER&sources=CC. The query of another service is taken as it
 * is.
 */
const queryOf = (service: Service, text: string) =>
  new Query(service === 'projectInspection' ? patrolQuery(text) : text);

const list = async (service: Service, text: string) => {
  const bills = await knownBills(service);
  const query = queryOf(service, text);
  const page = bills && pageOf(selectBills(bills, query), query);
  // In offline mode the user has chosen what to download, so the list is complete. Otherwise the server may have more
  // bills.
  if (!page || worksOffline()) return page;
  return page.content.length ? { ...page, last: false } : undefined;
};

/**
 * Counts only in offline mode: with a part of the bills the numbers would be too low, and nothing
 * in the reply could say so. The filter of the request comes first, and the states are counted
 * within what it leaves.
 */
const countStates = async (service: Service, text: string) => {
  if (!worksOffline()) return undefined;
  const bills = await knownBills(service);
  if (!bills) return undefined;
  const found = selectBills(bills, new Query(text));
  const count = (asked: string) => selectBills(found, new Query(asked)).length;
  return [
    ...states.map((qcState) => ({ qcState, count: count(`qcState=${qcState}`) })),
    { qcState: QC_STATE_WAIT_FOR_TRACK, count: count(waitingForMe) },
  ];
};

const countTypes = async (service: Service, text: string) => {
  const bills = await knownBills(service);
  const found = bills && selectBills(bills, new Query(text));
  return (
    found &&
    ['inspection', 'practice'].map((type) => ({
      inspectionType: type,
      count: found.filter(({ inspectionType }) => inspectionType === type).length,
    }))
  );
};

const detail = async (service: Service, id: string, stored: Stored) => {
  const forms = await unseenForms(service);
  // A form whose page holds no bill gives an empty list, which flatMap drops, so this is the first
  // bill among the matching forms. It serves only if there is no known record.
  const about = forms.flatMap((form) => (sameId(form.formId, id) ? (billOnPage(form) ?? []) : []))[0];
  const bill = (await knownBill(service, id, stored)) ?? about;
  // The pages of a measurement apply the waiting forms themselves.
  const ahead = service === 'measurement' ? forms.filter(isSent) : forms;
  return detailWithForms(id, bill, ahead);
};

/** Good practice has no history. */
const practice = async (service: Service, id: string, stored: Stored) => {
  // A stored practice is the bare bill, so it is wrapped like a detail without steps to pass
  // through the same code, and unwrapped below.
  const bill = async () => ({ data: { inspectionInfo: (await stored()).data, progressInfos: [] } });
  return (await detail(service, id, bill))?.inspectionInfo;
};

type Answer = (groups: readonly string[], stored: Stored) => Promise<unknown>;

const answers: [pattern: RegExp, answer: Answer][] = [
  ...lists.map((pattern): [RegExp, Answer] => [pattern, ([, service, text = '']) => list(service as Service, text)]),
  [
    new RegExp(`${inventory}/all/qcState/summary(?:\\?(.*))?$`),
    ([, service, text = '']) => countStates(service as Service, text),
  ],
  [
    new RegExp(`${inventory}/inspectionAndPractice/summary(?:\\?(.*))?$`),
    ([, service, text = '']) => countTypes(service as Service, text),
  ],
  [
    new RegExp(`${inventory}/([^/]+)/detail$`),
    ([, service, id = ''], stored) => detail(service as Service, id, stored),
  ],
  [new RegExp(`${patrols}/\\w+/([^/?]+)$`), ([, service, id = ''], stored) => detail(service as Service, id, stored)],
  [new RegExp(`${practices}/([^/?]+)$`), ([, service, id = ''], stored) => practice(service as Service, id, stored)],
];

const placeAnswers: typeof answers = [
  [
    new RegExp(`${places}\\?(.*)$`),
    ([, projectId = '', text = '']) => {
      const query = new Query(text);
      return formAnswers.list(projectId, query.all('typeId')[0] ?? '', query.all('segmentId')[0] ?? '');
    },
  ],
  [new RegExp(`${places}/([^/?]+)$`), ([, projectId = '', id = '']) => formAnswers.detail(projectId, id)],
  [
    new RegExp(`${places}/([^/?]+)/currentProcedure$`),
    ([, projectId = '', id = '']) => formAnswers.current(projectId, id),
  ],
];

/**
 * The first match ends the search even if its answer is undefined. The whole match is at index 0,
 * which is why the answers skip one element.
 */
const answerFrom = async (table: typeof answers, path: string, stored: Stored): Promise<unknown> => {
  for (const [pattern, answer] of table) {
    const groups = pattern.exec(path);
    if (groups) return answer(groups, stored);
  }
  return undefined;
};

/** A new bill is listed as soon as it is written, even if the server has refused it. */
const withNewBills: typeof recordAnswers.withWaitingRecords = async (path, reply) => {
  if (isWebClient() || isOfOtherProject(path)) return reply;
  if (placeAnswers.some(([pattern]) => pattern.test(path))) {
    return { data: await withWaiting(reply.data, () => answerFrom(placeAnswers, path, async () => reply)) };
  }
  // A pattern that does not match adds nothing, so the service stays undefined for a path that is
  // no list.
  const [, service, text = ''] = lists.flatMap((pattern) => pattern.exec(path) ?? []);
  if (!service) return reply;
  const query = queryOf(service as Service, text);
  // New bills go to page 0 only, or they would be repeated on page 1. A page of 10 with one new
  // bill then has 11 rows.
  if (query.number('page', 0)) return reply;
  const { content, ...page } = Object(reply.data) as { content?: BillInfo[] };
  if (!Array.isArray(content)) return reply;
  const own = selectBills(await newBills(service, content), query);
  if (!own.length) return reply;
  // A bill without a time counts as 0 and goes to the end. Equal times keep the order, with the
  // user's own bills first.
  const bills = [...own, ...content].sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0));
  return { data: { ...page, content: bills } };
};

/** Answers lists and details from the bills that the device knows, including changes that are not sent yet. */
export const answerFromBills = (): void => {
  Object.assign(billSlots, { localRecord, folder: userFolder, changed: noteChange });
  recordAnswers.noteReply = noteReply;
  recordAnswers.unopened = unopenedBill;
  recordAnswers.withWaitingRecords = withNewBills;
  recordAnswers.find = async (path, stored) => {
    if (isOfOtherProject(path)) return undefined;
    const data = await answerFrom([...answers, ...placeAnswers], path, stored);
    return data === undefined ? undefined : { data };
  };
};
