/*
 * Runs online meetings for acquisition tasks: clients join a room, exchange signals by long
 * polling, and attach pictures to the task. Tasks and rooms live in the context's state and share
 * the room id; access goes through `taskOf`. A client calls `join`, then repeats `getSignals` with
 * the number of the last signal it knows. Each of these requests also marks the member as present,
 * which is how silent clients are noticed.
 */
import type { Context } from '../context';
import { acquisitionTasks } from '../data/meetings';
import { toPage } from '../recordLists';
import { get, post } from '../router';

interface Signal {
  /**
   * Counts from 1 within the room, so a signal stands at index `n - 1`. `getSignals` relies on
   * this, so signals must not be removed from the list.
   */
  n: number;
  /**
   * Missing when the room itself speaks, as when the meeting is closed.
   */
  from?: string;
  data: object;
}

/** How long a request waits for news, and after how much silence a client counts as gone, in milliseconds. */
const PATIENCE = 10_000;
/**
 * 25 seconds. A client that polls without pause is heard about every 10 seconds, so two full waits
 * fit in before it counts as gone.
 */
const SILENCE = 2.5 * PATIENCE;

/** Passes signals between the clients in a room. Video and sound are sent directly between the clients. */
class Room {
  readonly signals: Signal[] = [];
  readonly members = new Map<string, { id: string; name: string }>();
  /** The current session of each member. */
  readonly visits = new Map<string, string | undefined>();
  /** Time of each member's last request. */
  private readonly lastSeen = new Map<string, number>();
  isRecorded = false;
  private waiting: (() => void)[] = [];

  send(data: object, from?: string) {
    this.signals.push({ n: this.signals.length + 1, from, data });
    // `splice(0)` empties the list before the calls, so each waiting request is woken once and
    // later ones start a new list.
    for (const go of this.waiting.splice(0)) go();
  }

  /** Notes that a member is present, and removes members whose clients have been silent for too long. */
  meet(member: { id: string; name: string }) {
    this.members.set(member.id, member);
    this.lastSeen.set(member.id, Date.now());
    // The member just noted has a fresh time and stays. Silence is discovered only when some
    // member's request arrives, as no timer watches the room.
    for (const [id, time] of this.lastSeen) {
      if (Date.now() - time < SILENCE) continue;
      this.lastSeen.delete(id);
      // A member who already left by signal is no longer in `members`, so no second `leave` is
      // sent.
      if (this.members.delete(id)) this.send({ kind: 'leave', session: this.visits.get(id) }, id);
    }
  }

  /** Resolves at the next signal, or after the time limit. */
  next(patience: number) {
    return new Promise<void>((done) => {
      this.waiting.push(done);
      // After the time limit `done` remains in `waiting` until the next signal; resolving a
      // promise twice has no effect. `unref` keeps the timer from holding up the end of the
      // process.
      setTimeout(done, patience).unref();
    });
  }
}

const rooms = () => new Map<string, Room>();

const success = (data: unknown = {}) => ({ code: 'success', data });
/**
 * Refusals are returned as ordinary answers with `code: 'error'`, not thrown. `data` is left out
 * if there is none.
 */
const refuse = (message: string, data?: number) => ({ code: 'error', message, ...(data && { data }) });

/** The task of a room. Throws if the user may not open its project. */
function taskOf(context: Context, room = context.param('roomId')) {
  const task = context.state.of(acquisitionTasks).find(({ roomId }) => roomId === room);
  if (task) context.project(task.projectId);
  return task;
}

function roomOf(context: Context): Room {
  // Called only so that it throws for a user who may not open the project. The room itself is
  // created on first use.
  taskOf(context);
  const all = context.state.of(rooms);
  const id = context.param('roomId');
  const room = all.get(id) ?? new Room();
  all.set(id, room);
  return room;
}

const isCreator = (context: Context) => String(taskOf(context)?.creatorId) === context.member.id;

function tasks(context: Context) {
  const { id } = context.project(context.query('projectId'));
  const states = context.query('taskStatusList').split(',');
  const open = context.state
    .of(acquisitionTasks)
    .filter(({ projectId, taskStatus }) => projectId === id && states.includes(taskStatus));
  return toPage(context, open);
}

function pass(context: Context) {
  if (!taskOf(context, context.query('roomId'))) return refuse('会议不存在');
  return success({ token: `rtc-${context.member.id}`, appKey: 'demo', enableRecording: true });
}

function join(context: Context) {
  const task = taskOf(context);
  // An unknown or finished meeting is a successful answer that says no, not an error.
  if (!task || task.taskStatus === 'finished') return success({ canJoinMeeting: false });
  const room = roomOf(context);
  room.meet({ id: context.member.id, name: context.user.name });
  task.taskStatus = 'inProgress';
  // Read after `meet`, so the list includes the new member and `lastSignal` counts any `leave`
  // just sent. Polling from that number skips everything said before.
  return success({ canJoinMeeting: true, members: [...room.members.values()], lastSignal: room.signals.length });
}

function postSignal(context: Context) {
  const room = roomOf(context);
  const { data } = context.body<{ data: { kind?: string; session?: string } }>('data');
  const { id } = context.member;
  // Remembers the newest session. If a second device says hello with session b, a late `leave`
  // from session a no longer removes the member.
  if (data.kind === 'hello') room.visits.set(id, data.session);
  // A member who has switched to another device has a new session and stays in the room.
  if (data.kind === 'leave' && room.visits.get(id) === data.session) room.members.delete(id);
  room.send(data, id);
  return success();
}

async function getSignals(context: Context) {
  const room = roomOf(context);
  const after = Number(context.query('after')) || 0;
  room.meet({ id: context.member.id, name: context.user.name });
  // With 5 signals, `after=3` returns numbers 4 and 5 at once, while `after=5` waits. If nothing
  // comes in time, the answer is an empty list and the client asks again.
  if (room.signals.length <= after) await room.next(PATIENCE);
  return room.signals.slice(after);
}

function record(context: Context) {
  const room = roomOf(context);
  // `isRecorded` is one flag for the whole room, so a second start is refused until the recording
  // is stopped.
  if (!isCreator(context)) return refuse('仅创建人可以开启录制', 47130);
  if (room.isRecorded) return refuse('录制已在进行', 47003);
  room.isRecorded = true;
  return success();
}

function stopRecord(context: Context) {
  if (!isCreator(context)) return refuse('仅创建人可以结束录制', 47031);
  roomOf(context).isRecorded = false;
  return success();
}

function close(context: Context) {
  const task = taskOf(context);
  if (!task || !isCreator(context)) return refuse('仅创建人可以结束会议');
  // Set before the signal goes out, so a client that reacts to `closed` by joining again is turned
  // away.
  task.taskStatus = 'finished';
  roomOf(context).send({ kind: 'closed' });
  return success();
}

function addPictures(context: Context) {
  const { roomId, acquisitionFileInfos } = context.body<{
    roomId: string;
    acquisitionFileInfos: { fileType: string; pfoKey: object }[];
  }>('roomId', 'acquisitionFileInfos');
  const task = taskOf(context, roomId);
  if (!task) return refuse('会议不存在');
  // `fileType` comes last, so it wins over a field of that name in `pfoKey`.
  task.files.push(...acquisitionFileInfos.map(({ fileType, pfoKey }) => ({ ...pfoKey, fileType })));
  return success();
}

const root = '/lum-ora/meeting';

export const routes = [
  get('/lum-ora/acquisitionTask/queryByCondition', tasks),
  post('/lum-ora/acquisitionItem', addPictures),
  get(`${root}/user/getToken`, pass),
  post(`${root}/:roomId/join`, join),
  get(`${root}/:roomId/members`, (context) => success([...roomOf(context).members.values()])),
  get(`${root}/:roomId/signals`, getSignals),
  post(`${root}/:roomId/signals`, postSignal),
  post(`${root}/:roomId/close`, close),
  post(`${root}/mixRecord/start/:roomId`, record),
  post(`${root}/record/stop/:roomId`, stopRecord),
];
