/*
 * Sends each form with two photos once without disturbance, then again for each step of that run,
 * with the client killed at the step or, if the step is a request, also with its reply lost. The
 * result on the server and on the device has to be the same as without disturbance. A run empties
 * storage and server, logs in, and lets `person` fill in the form and restart until it is sent.
 * Breaks are armed only after the login and the preparation, so those steps stay undisturbed.
 */
import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { startServerForClient } from '#/transport/testing/localServer';
import { type Break, breakAt, stepsDone, wasKilled, watchSteps } from '../testing/breakingWorld';
import { restarter } from '../testing/restart';

type Server = Awaited<ReturnType<typeof startServerForClient>>;
type Ask = Awaited<ReturnType<Server['as']>>;

let server: Server;
let restart: ReturnType<typeof restarter>;
let storage: typeof import('#/core/session').storage;

beforeAll(async () => {
  server = await startServerForClient();
  restart = restarter();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  await watchSteps();
});
afterAll(() => server.close());

type Client = ReturnType<typeof restart>;
type Files = { files: { objectId: string }[] };

const words = '屋面排气管';
const photos = ['first photo', 'second photo'];
const bills = '/quality/2001/qualityInventory';

interface Form {
  user: [name: string, account: string, member: string];
  /** What the user downloads while there is a network. */
  prepare?(client: Client): Promise<unknown>;
  form: { url: string; formId?: number; dataType?: string; body: object };
  /** Loads the records that the server has created from the form. */
  records(ask: Ask): Promise<Files[]>;
}

const forms: Record<string, Form> = {
  'a new record': {
    user: ['zhangjian', '9031', '31'],
    form: {
      url: '/quality/2001/qualityPractice/commit',
      body: { description: words, segmentId: 1, buildingId: 11, constructionCompanyId: 300 },
    },
    records: async (ask) =>
      (await ask(`${bills}/all?keywords=${encodeURIComponent(words)}`)).json<{ content: Files[] }>().content,
  },
  'the answer to a to-do': {
    user: ['ligong', '9041', '41'],
    prepare: (client) => client.loadTaskDataQuene(false),
    form: {
      url: '/quality/2001/qualityRectification/commit',
      formId: 20_001,
      dataType: 'quality',
      body: { inspectionId: 20_001, flawId: 20_001, description: words },
    },
    records: async (ask) => (await ask(`${bills}/20001/detail`)).json<{ progressInfos: Files[] }>().progressInfos,
  },
};

/**
 * Calls without a message are passed over. The first one that has a message resolves the promise.
 */
const start = async (client: Client, state: Client['TaskItemStates']['failed']) => {
  const queue = await client.TaskManager.formDataTaskQueue();
  await new Promise<void>((done) => {
    queue.startAllTask(state, (_ok, message) => message && done());
  });
};

/** Acts like a user: fills in the form, and after every restart continues whatever the pages show as unfinished. */
const person = async ({ form }: Form, files: object[] = [], isSubmitted = false, tries = 5): Promise<Client> => {
  const client = restart();
  const { formPending, failed, finished } = client.TaskItemStates;
  try {
    // Photos that an earlier try has stored are skipped: with one entry in `files`, only the
    // second photo is saved. An entry is added after the save has returned, so an interrupted
    // photo is saved again.
    for (const text of photos.slice(files.length)) {
      const photo = { name: `${text}.jpg`, length: text.length, file: new Blob([text]) };
      const { data } = await client.saveCacheFilePfo(photo);
      files.push({ ...data, objectId: data.id });
    }
    // The key is the same in each try. If the client dies after storing the form but before
    // `isSubmitted` is set, the next try submits the form again, and still only one record may
    // result.
    const filled = { ...form, method: 'POST', submitKey: 'form-1', body: { ...form.body, files } };
    if (!isSubmitted) await client.saveCacheForm(filled);
    isSubmitted = true;
    await start(client, formPending);
    await start(client, failed);
  } catch (error) {
    // An interruption can surface as an error anywhere above, but without one the error is a real
    // failure of the test.
    if (!wasKilled()) throw error;
  }
  // A killed client is not asked any more. The undefined queue fails the next check, which leads
  // to another try.
  const queue = wasKilled() ? undefined : await client.TaskManager.formDataTaskQueue();
  if (queue?.loadTaskItems(finished).length === 1) return client;
  // `tries` counts from 5 down to 0, so the form gets at most six attempts.
  if (!tries) throw new Error('The form was never sent');
  // A run has one interruption at most, so the following tries go undisturbed.
  breakAt(0);
  return person({ form } as Form, files, isSubmitted, tries - 1);
};

const textOf = async (ask: Ask, { objectId }: { objectId: string }) => {
  // The reply contains an absolute address. Without the server's prefix it is a path that `ask`
  // can request.
  const reply = await ask(`/kelvo/attachment/attachment/url?objectId=${objectId}&thumbnail=false`);
  return (await ask(reply.json<{ data: string }>().data.replace(server.phoneUrl, ''))).body.toString();
};

describe.each(Object.entries(forms))('%s with two photos', (_name, form) => {
  const run = async (place: number, how?: Break) => {
    breakAt(0);
    emptyBrowserStorage();
    await server.reset();
    const [name, account, member] = form.user;
    storage.saveLoginToken(await server.login(name), account);
    storage.saveLastTenant('101');
    storage.saveTenant(member);
    storage.saveProject(2001, '');
    await form.prepare?.(restart());

    breakAt(place, how);
    const client = await person(form);
    const steps = stepsDone();
    breakAt(0);
    const ask = await server.as(name);
    const records = await form.records(ask);
    const [todos, files] = [await client.TaskManager.taskDataTaskQueue(), await client.TaskManager.fileDataTaskQueue()];
    const result = {
      records: await Promise.all(records.map((one) => Promise.all(one.files.map((file) => textOf(ask, file))))),
      waiting: files.taskItems.length,
      bytes: await client.OfflineFormData().cacheSize(),
      todo: todos.findTask('quality-20001')?.state?.name,
    };
    return { steps, result };
  };

  test('reaches the server exactly once and complete, at whatever step the client is interrupted', async () => {
    const { steps, result: expected } = await run(0);
    expect(expected).toMatchObject({ records: [photos], waiting: 0, bytes: 0 });
    for (const [index, isRequest] of steps.entries()) {
      // Steps of [false, true] lead to three more runs: the first step killed, the second killed,
      // and the second with its reply lost.
      for (const how of isRequest ? (['killed', 'replyLost'] as const) : (['killed'] as const)) {
        const { result } = await run(index + 1, how);
        // Step and kind of break are added to both sides, so that a failure shows which run it
        // comes from.
        expect({ ...result, step: index + 1, how }).toEqual({ ...expected, step: index + 1, how });
      }
    }
  }, 120_000);
});
