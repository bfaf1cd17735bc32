/*
 * Checks in two ways that a change of a record does not count as stored without a proper reply.
 * The first test calls service functions while the platform's `send` is mocked, gives them bodies
 * with status 200, and compares whether their promises resolve. The second searches the text of
 * the source files for calls that avoid the shared checks, and compares the files found with fixed
 * lists. A further file with such a call fails the test until it is listed.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import '#/platform/testing/browserStorage';
import { send } from '#/platform/http';
import * as account from '#/services/account';
import { updateDeptSegmentPicture, updateGarageInfo } from '#/services/dashboards/weeklyReports';
import { createFixPointInspectionInfoTemporary } from '#/services/fixedPoints';
import * as holdPoints from '#/services/inspectionForms';
import * as materials from '#/services/materials';
import { submitQuestionList } from '#/services/periodicInspections';
import { fillStageSummary } from '#/services/progress';
import { clockIn } from '#/services/siteRecords/clockIn';
import * as logs from '#/services/siteRecords/constructionLogs';
import { supplyOperations } from '#/services/siteRecords/healthRecords';
import * as tasks from '#/services/tasks';
import { textAnswer } from './textAnswer';

// Only `send` is replaced, so the real code for requests and receipts runs on the mocked replies.
// Jest moves this call above the imports, so the services receive the mock too.
jest.mock('#/platform/http', () => ({ ...jest.requireActual('#/platform/http'), send: jest.fn() }));

const projectId = 2001;
/**
 * Both are sent with status 200, so nothing but the body tells a refusal from a success.
 */
const refusals = [{ success: false }, { code: '500', message: '服务暂不可用' }];
const week = { projectId, startTime: '2027-01-02', endTime: '2027-01-09' };
const check = { procedureId: 1, procedureName: '', checkedProcedureItems: [], checkUsers: [], files: [] };

/**
 * Marks a reply without a body, which `answeredBy` must not encode as JSON.
 */
const nothing = '';

// What counts as stored differs by row: a clock-in accepts `{ id: 1 }` but not `{}`, while
// deleting a log accepts `{}` and a missing body. A row whose last list is empty is still tested
// with the shared refusals.
test.each<[name: string, change: () => Promise<unknown>, done: unknown[], failed: unknown[]]>([
  ['a feedback', () => account.feedbacks({ name: '', email: '', title: '', content: '' }), [nothing], []],
  ['a password', () => account.changePwd('demo1234', 'demo5678'), [nothing, { code: 200 }], []],
  ['a clock-in', () => clockIn({ projectId, props: {} }), [{ id: 1 }], [nothing, {}]],
  ['goods', () => supplyOperations(projectId, []), [[{ name: '口罩', operateCount: 5 }]], [nothing, {}, 'ok', []]],
  [
    'an unplanned visit',
    () => createFixPointInspectionInfoTemporary({ projectId, pointId: 8101, props: {} }),
    [8009],
    [nothing, {}, 'ok'],
  ],
  [
    'a check at a hold point',
    () =>
      holdPoints.submitInspectionFormRecords(projectId, 7201, {
        ...check,
        description: '',
        checkDate: 0,
        lastRecordId: 0,
      }),
    [{ inspectionFormIsClosed: 0 }],
    [nothing, {}],
  ],
  [
    'a new hold point',
    () => holdPoints.addInspectionForm(projectId, { typeId: 71, building: '1号楼', position: '地下一层' }),
    [{}],
    [],
  ],
  [
    'a correction of a log',
    () => logs.editConstructionLog({ projectId, id: 100, props: {} }),
    [{ id: 100 }],
    [nothing],
  ],
  ['the end of a log', () => logs.deleteConstructionLog({ projectId, id: 100 }), [nothing, {}], []],
  ['a floor', () => fillStageSummary(projectId, {}, 'form-1'), [nothing, { id: 9101 }], []],
  ['a verdict on a task', () => tasks.nextTask({ projectId, id: 9231, props: {} }), [nothing], []],
  [
    'the end of a task',
    () => tasks.stopTask({ projectId, id: 9231, props: { opinion: '' } }),
    [nothing, { id: 9201 }],
    [],
  ],
  ['an accepted delivery', () => materials.facilitySupervisorConfirm(projectId, 1, {}, 'form-1'), [nothing], []],
  ['a sample', () => materials.facilityTest(projectId, 1, {}, 'form-1'), [{}], [nothing]],
  ['handing in', () => submitQuestionList({ projectId, traceId: 1 }), [nothing], []],
  [
    'the picture of a section',
    () => updateDeptSegmentPicture({ ...week, segmentId: 1, files: [] }),
    [{ files: [] }],
    [nothing],
  ],
  [
    'a report on a garage',
    () => updateGarageInfo({ projectId, garageId: 1, props: { constructionProcess: [] } }),
    [{ constructionProcess: [] }],
    [nothing],
  ],
])('%s counts as stored only with its expected reply, never after a refusal', async (_, change, done, failed) => {
  // The mock keeps its answer until it is set again, so a change that sends several requests gets
  // the same body for each. A rejection for any reason counts as failed.
  const answeredBy = async (body: unknown) => {
    jest.mocked(send).mockResolvedValue(textAnswer(200, body === nothing ? '' : JSON.stringify(body)));
    return change().then(
      () => 'stored',
      () => 'failed',
    );
  };
  // The body is part of both arrays so that a mismatch shows which reply caused it.
  for (const body of done) expect([body, await answeredBy(body)]).toEqual([body, 'stored']);
  for (const body of [...failed, ...refusals]) expect([body, await answeredBy(body)]).toEqual([body, 'failed']);
});

const src = join(__dirname, '..');
/**
 * Paths are relative to `src` and use forward slashes, so the expected lists also match on
 * Windows. Files directly in `transport` are left out, but those in its subfolders are searched.
 */
const sources = readdirSync(src, { recursive: true, encoding: 'utf8' })
  .map((path) => path.replaceAll('\\', '/'))
  .filter((path) => /(?<!\.test)\.tsx?$/.test(path) && !/^(platform|transport\/[^/]+$)/.test(path))
  .map((path) => [path, readFileSync(join(src, path), 'utf8')] as const);
/**
 * The patterns may match in different places of a file. They must not have the `g` flag, because
 * `test` would then continue from its last position in the next file.
 */
const filesWith = (...patterns: RegExp[]) =>
  sources
    .filter(([, text]) => patterns.every((pattern) => pattern.test(text)))
    .map(([path]) => path)
    .sort();

// `fetchJSON` is what calls `checkReceipt`, so a change sent directly with the platform's `send`
// gets no such check.
test('the reply to every change of a record is checked', () => {
  // Exceptions: these files log in, or call other servers.
  expect(filesWith(/import \{[^}]*\bsend\b[^}]*\} from '#\/platform\/http'/, /method: '(?!GET)/)).toEqual([
    'services/account/api.ts',
    'services/account/ticketLogin.ts',
    'services/events/api.ts',
    'services/tasks.ts',
  ]);
  // Excluding semicolons keeps a match within one statement, so a reading call is not paired with
  // the method of a later one.
  expect(filesWith(/request(Simple|HTML|Url|File)\([^;]*?method: '(POST|PUT|PATCH|DELETE)'/)).toEqual([
    'services/account/api.ts',
  ]);
  // Exceptions: services with their own format for refusals, which their callers check.
  expect(filesWith(/(proof: |, )'verdict'/)).toEqual(['services/account/api.ts', 'services/meetings.ts']);
});
