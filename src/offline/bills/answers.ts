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
import { withoutNulls } from '#/core/withoutNulls';
import { isWebClient } from '#/platform/client';
import type { BillDetail, BillInfo } from '#/services/bills';
import type { JsonReply } from '#/transport/request';
import { recordAnswers } from '../answers';
import { isSent } from '../projectQueues';
import { inventory, lists, patrols, places } from './addresses';
import { kindOf } from './BillStore';
import { hearReply } from './heard';
import { formAnswers } from './inspectionForms';
import { knownBills, wereTakenAlong } from './knownBills';
import { pageOf, Query, selectBills } from './selectBills';
import { shownBills } from './shownBills';
import { billWith, detailWithForms, formsAhead, newBills, waitingForms, withForms } from './waitingForms';

type Service = 'quality' | 'safety' | 'measurement' | 'projectInspection';
type Stored = () => Promise<JsonReply<unknown>>;

const formsOver = (service: Service) => (kindOf(service) ? formsAhead(service) : waitingForms(service));

/** All bills of a service that the device knows; nothing where it knows none, which is not the same as an empty list. */
const billsHere = async (service: Service) => {
  const [stored, forms] = await Promise.all([knownBills(service), formsOver(service)]);
  if (!stored.length && !forms.length) return undefined;
  const known = new Map(forms.map((form) => [String(form.formId), billWith(form)?.inspectionInfo]));
  for (const bill of withoutNulls(stored) as BillInfo[]) known.set(String(bill.id), bill);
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

/** Lists of patrols name several values in one text, and all that concerns the user is his. */
const patrolQuery = (text: string): string =>
  text
    .replace(/([^&=]+)=([^&]*)/g, (_pair, name: string, values: string) =>
      values
        .split(/,|%2C/)
        .map((value) => `${name}=${value}`)
        .join('&'),
    )
    .replace('sources=MINE', 'sources=MINE&sources=CC&sources=REVIEWER');

const queryOf = (service: Service, text: string) =>
  new Query(service === 'projectInspection' ? patrolQuery(text) : text);

const list = async (service: Service, text: string) => {
  const bills = await billsHere(service);
  const query = queryOf(service, text);
  const page = bills && pageOf(selectBills(bills, query), query);
  if (!page || (await wereTakenAlong(service))) return page;
  // The end of what lists have shown is not the end of the list.
  return page.content.length ? { ...page, last: false } : undefined;
};

const countStates = async (service: Service, text: string) => {
  if (!(await wereTakenAlong(service))) return undefined;
  const bills = await billsHere(service);
  if (!bills) return undefined;
  const found = selectBills(bills, new Query(text));
  const count = (asked: string) => selectBills(found, new Query(asked)).length;
  return [
    ...states.map((qcState) => ({ qcState, count: count(`qcState=${qcState}`) })),
    { qcState: QC_STATE_WAIT_FOR_TRACK, count: count(waitingForMe) },
  ];
};

const countTypes = async (service: Service, text: string) => {
  const bills = await billsHere(service);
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
  // What was downloaded may be older.
  const shown = shownBills.detail(service, id);
  const forms = await (shown ? waitingForms(service) : formsOver(service));
  const about = forms.flatMap((form) => (sameId(form.formId, id) ? (billWith(form) ?? []) : []))[0];
  const bill = shown ?? (await stored().catch(() => undefined))?.data ?? about;
  // The pages of a measurement go on with what waits, and lay it over the bill themselves.
  const ahead = service === 'measurement' ? forms.filter(isSent) : forms;
  return detailWithForms(id, withoutNulls(bill) as BillDetail | undefined, ahead);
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

/** A new bill stands in its list from the moment when it is written, also if the server has refused it. */
const withNewBills: typeof recordAnswers.withOwn = async (path, reply) => {
  const [, service, text = ''] = lists.flatMap((pattern) => pattern.exec(path) ?? []);
  if (!service || isWebClient()) return reply;
  const query = queryOf(service as Service, text);
  if (query.number('page', 0)) return reply;
  const own = selectBills(await newBills(service), query);
  const { content, ...page } = Object(reply.data) as { content?: BillInfo[] };
  if (!own.length || !Array.isArray(content)) return reply;
  const bills = [...own, ...content].sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0));
  return { data: { ...page, content: bills } };
};

/** Lets lists and details be answered from the bills on the device, as what waits here has changed them. */
export const answerFromBills = (): void => {
  recordAnswers.hear = hearReply;
  recordAnswers.withOwn = withNewBills;
  recordAnswers.find = async (path, stored) => {
    for (const [pattern, answer] of answers) {
      const groups = pattern.exec(path);
      if (!groups) continue;
      const data = await answer(groups, stored);
      return data === undefined ? undefined : { data };
    }
    return undefined;
  };
};
