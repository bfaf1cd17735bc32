/*
 * Runs saveLog through a client against a local test server that is reset before each test. Saves
 * that start from one opened copy stand for users who edit the same version of a log. What the
 * server holds afterwards, and whether settle was called, shows how the changes were combined.
 */
import type { ConstructionLog } from '#/services/siteRecords/constructionLogs';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * Nothing is required until load is called, so clientAndServer decides when these modules are
 * evaluated.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/siteRecords/constructionLogs') as typeof import('#/services/siteRecords/constructionLogs')),
  ...(require('./saveLog') as typeof import('./saveLog')),
});

const { server, client } = clientAndServer(load);

const logId = 100;
const read = () => client.getConstructionLogDetailInfo({ projectId: 2001, logId });

beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
});

/**
 * Conflicts are merged line by line unless a test passes its own settle to observe or refuse them.
 */
const save = (opened: ConstructionLog, changes: Partial<ConstructionLog>, settle = client.mergeLines) =>
  client.saveLog(2001, opened, changes, settle);

// The unchanged weather of the first save is filtered out, so it cannot undo '大风'. A save that is
// refused with 409 reads the log again and merges the two texts. Which user comes first is open,
// hence the sorting.
test('nothing is lost if several users save a log at the same moment', async () => {
  const opened = await read();
  await Promise.all([
    save(opened, { exitProblem: '钢筋间距偏大', weather: opened.weather }),
    save(opened, { exitProblem: '模板漏浆', otherDescription: '塔吊检修' }),
    save(opened, { weather: '大风' }),
  ]);
  const { exitProblem = '', otherDescription, weather } = await read();
  expect(exitProblem.split('\n').sort()).toEqual(['模板漏浆', '钢筋间距偏大']);
  expect([otherDescription, weather]).toEqual(['塔吊检修', '大风']);
});

// The second save finds '积水' added by the first. Its own text lacks '露筋共3处', a line of the opened
// log, so that line is dropped; '模板漏浆' and '积水' are kept and '露筋共5处' goes last.
test('a corrected line does not appear again beside its correction', async () => {
  await save(await read(), { exitProblem: '露筋共3处\n模板漏浆' });
  const opened = await read();
  await save(opened, { exitProblem: '露筋共3处\n模板漏浆\n积水' });
  await save(opened, { exitProblem: '露筋共5处\n模板漏浆' });
  expect((await read()).exitProblem).toBe('模板漏浆\n积水\n露筋共5处');
});

test('what the user corrects after a lost reply does not count as the change of another user', async () => {
  // All three saves must pass this same object, because saveLog keeps unanswered tries in a
  // WeakMap keyed by it.
  const opened = await read();
  for (const exitProblem of ['露筋共3处', '露筋共4处']) {
    await server.loseReply(`/construction-log/2001/logs/${logId}`, { method: 'PUT' });
    await expect(save(opened, { exitProblem, weather: '大风' })).rejects.toThrow();
  }
  const settle = jest.fn();
  // The weather equals the opened one, so it is no change of its own. It is still among the
  // entered fields, which lets withoutTries replace the '大风' of the failed tries with the earlier
  // value.
  await save(opened, { exitProblem: '露筋共5处', weather: opened.weather }, settle);
  expect(settle).not.toHaveBeenCalled();
  expect(await read()).toMatchObject({ exitProblem: '露筋共5处', weather: opened.weather });
});

test('nothing changes if the user decides to keep what others wrote', async () => {
  const opened = await read();
  await save(opened, { highestTemperature: '20' });
  const settle = jest.fn(async () => undefined);
  // An undefined answer from settle ends saveLog before anything is sent, so the uncontested
  // weather is not saved either.
  expect(await save(opened, { highestTemperature: '21', weather: '阴' }, settle)).toBeUndefined();
  expect(settle).toHaveBeenCalledWith(
    expect.objectContaining({ highestTemperature: '20' }),
    expect.anything(),
    ['highestTemperature'],
    opened,
  );
  expect(await read()).toMatchObject({ highestTemperature: '20', weather: opened.weather });
});

// The date is exempt from the comparison, and segments are compared by id, so the missing name in
// the opened log makes no difference.
test('correcting the date and the segment of a new log asks the user nothing', async () => {
  const props = { recordDate: '2027-01-02', segmentInfo: { id: 1, name: '一标段' } };
  const { id } = await client.createConstructionLog({ projectId: 2001, props });
  const settle = jest.fn(async () => undefined);
  const changes = { recordDate: '2027-01-01', segmentInfo: { id: 2, name: '二标段' } };
  await save({ ...props, segmentInfo: { id: 1 }, id }, changes, settle);
  expect(settle).not.toHaveBeenCalled();
  const saved = await client.getConstructionLogDetailInfo({ projectId: 2001, logId: id });
  expect([new Date(saved.recordDate ?? 0).getDate(), saved.segmentInfo?.name]).toEqual([1, '二标段']);
});

test('a log is not saved under the name of the next user of the device', async () => {
  const opened = await read();
  await save(opened, { highestTemperature: '20' });
  // Switches the login while the question is open. The user check comes after settle and before
  // the edit, so the save fails and '20' stays.
  const settle = async (_now: ConstructionLog, mine: Partial<ConstructionLog>) => {
    client.storage.saveLoginToken(await server.login('zhangjian'), '9031');
    return mine;
  };
  await expect(save(opened, { highestTemperature: '21' }, settle)).rejects.toThrow('用户或租户已切换');
  expect((await read()).highestTemperature).toBe('20');
});
