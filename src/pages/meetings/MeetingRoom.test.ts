/*
 * Tests how MeetingRoom deals with lost signals, broken connections, removal and a second device,
 * without a network or real media. Each test plays the server: tells delivers news to the room,
 * sendSignal records or rejects what the room sends, and Line stands in for the peer connection.
 * Fake timers run the waits between attempts. The checks look at the signals sent and at the
 * participants last passed to onChange.
 */
import '#/platform/testing/browserStorage';
import { createConnection } from '#/platform/media/webRtc';
import { getSignals, type Signal, sendSignal } from '#/services/meetings';
import { MeetingRoom, type Participant } from './MeetingRoom';

jest.mock('#/platform/media/webRtc');
jest.mock('#/services/meetings');

/** A fake connection. Video and audio arrive as soon as the remote description is set. */
class Line extends EventTarget {
  /**
   * Connected and fully gathered from the start, so the tests need not play the steps of
   * connecting.
   */
  connectionState = 'connected';
  iceGatheringState = 'complete';
  localDescription = { sdp: 'mine' };
  createOffer = async () => ({});
  createAnswer = async () => ({});
  setLocalDescription = async () => undefined;
  addTransceiver = () => undefined;
  addTrack = () => undefined;
  close = () => undefined;
  /**
   * The event is sent before the returned promise settles. It is a plain Event with track and
   * streams attached.
   */
  async setRemoteDescription() {
    this.dispatchEvent(Object.assign(new Event('track'), { track: { kind: 'video' }, streams: [{}] }));
  }
  /**
   * The state changes first, because a listener reads it from the connection when the event
   * arrives.
   */
  breaks() {
    this.connectionState = 'failed';
    this.dispatchEvent(new Event('connectionstatechange'));
  }
}

/**
 * The connections in the order in which the room created them; lines[0] is the first.
 */
let lines: Line[];
let tells: (...news: object[]) => Promise<void>;
const onKicked = jest.fn();
let seen: Participant[];
let room: MeetingRoom;
/**
 * What the room tried to send, including attempts that were rejected, since the mock records a
 * call either way.
 */
const said = () =>
  jest.mocked(sendSignal).mock.calls.map(([, data]) => data as { kind: string; session: string; to?: string });
const calls = () => said().filter(({ kind }) => kind === 'offer').length;

beforeEach(async () => {
  jest.useFakeTimers();
  lines = [];
  jest.mocked(createConnection).mockImplementation(() => {
    lines.push(new Line());
    return lines.at(-1) as unknown as RTCPeerConnection;
  });
  // The reset also drops rejections that an earlier test has queued or set as the default.
  jest.mocked(sendSignal).mockReset().mockResolvedValue({});
  let hear: (news: Signal[]) => void = () => undefined;
  // The request stays open until tells answers it, like a long poll. A further request replaces
  // hear, so the next tells reaches that one.
  jest.mocked(getSignals).mockImplementation(() => new Promise((done) => (hear = done)));
  tells = async (...news) => {
    // The data is spread last, so news with its own from, such as '3001', replaces the default
    // '41'.
    hear(news.map((data) => ({ n: 1, from: '41', data: data as Signal['data'], ...data })));
    // Moves no time forward but lets pending promises finish, so the room has handled the news
    // before the test goes on.
    await jest.advanceTimersByTimeAsync(0);
  };
  const media = { getTracks: () => [] } as unknown as MediaStream;
  const onChange = (others: Participant[]) => {
    seen = others;
  };
  room = new MeetingRoom({ roomId: 'r1', me: '3001', after: 0, media, onChange, onKicked });
  await room.enter();
  // The first news is the room's own hello, handed back to it.
  await tells(said()[0] ?? {});
});
afterEach(() => {
  // Leaves while the fake timers are still in force, so that the room does not carry on into the
  // next test.
  room.leave();
  jest.useRealTimers();
});

test('a connection that breaks while offline is opened again when the network returns', async () => {
  await tells({ kind: 'hello', session: 'site' });
  expect(calls()).toBe(1);
  jest.mocked(sendSignal).mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline'));
  lines[0]?.breaks();
  await jest.advanceTimersByTimeAsync(10_000);
  // One offer for the hello, two that are rejected after the break, and a third that arrives: 1 +
  // 3 = 4.
  expect(calls()).toBe(4);
  await tells({ kind: 'answer', session: 'site', sdp: 'his' });
  expect(seen).toMatchObject([{ session: 'site', hasVideo: true }]);
});

// A hello is answered with an offer and an offer with an answer, so both rows run the same steps
// on different signals.
test.each([
  ['offer', { kind: 'hello', session: 'site' }],
  ['answer', { kind: 'offer', session: 'site', sdp: 'his' }],
])('an %s that did not reach the server is sent again, until the participant leaves', async (kind, news) => {
  const sent = () => said().filter((one) => one.kind === kind).length;
  jest.mocked(sendSignal).mockRejectedValueOnce(new Error('offline'));
  await tells(news);
  await jest.advanceTimersByTimeAsync(10_000);
  // The rejected attempt and its successful repetition.
  expect(sent()).toBe(2);

  jest.mocked(sendSignal).mockRejectedValue(new Error('offline'));
  await tells({ ...news, session: 'later' });
  await tells({ kind: 'leave', session: 'later' });
  await jest.advanceTimersByTimeAsync(10_000);
  // For 'later' there is one failed attempt, which makes 2 + 1 = 3. After the leave nothing more
  // is sent, although ten seconds pass.
  expect(sent()).toBe(3);
});

test('a participant whom the server has removed after a long silence enters again and sees the others', async () => {
  await tells({ kind: 'offer', session: 'site', sdp: 'his' });
  expect(seen).toHaveLength(1);
  const entered = () => said().filter(({ kind }) => kind === 'hello');
  const [first] = entered();
  // The first attempt to enter again fails, so the test also covers its repetition.
  jest.mocked(sendSignal).mockRejectedValueOnce(new Error('offline'));
  // Both pieces of news carry the room's own session and arrive together, so the second one comes
  // when that session is already gone.
  await tells({ ...first, kind: 'leave' }, { ...first, kind: 'camera' });
  expect(seen).toEqual([]);
  await jest.advanceTimersByTimeAsync(10_000);
  const again = entered().at(-1);
  expect(again?.session).not.toBe(first?.session);

  // Addressed to the new session; the room must reply under it and no longer under the first.
  await tells({ kind: 'offer', session: 'site', to: again?.session, sdp: 'his' });
  expect(seen).toMatchObject([{ session: 'site', hasVideo: true }]);
  expect(said().at(-1)).toMatchObject({ kind: 'answer', to: 'site', session: again?.session });
});

test('a participant who has meanwhile entered on another device does not enter again on the first one', async () => {
  onKicked.mockImplementation(() => room.leave());
  // The hello comes from '3001', the room's own user, but with a foreign session. That is how the
  // room can tell another device from its own echo.
  await tells({ ...said()[0], kind: 'leave' }, { kind: 'hello', session: 'other device', from: '3001' });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(onKicked).toHaveBeenCalledTimes(1);
  // No second hello follows within ten seconds; the leave comes from the onKicked handler above.
  expect(said().map(({ kind }) => kind)).toEqual(['hello', 'leave']);
});

test('a participant whose camera is off has no video until it is switched on', async () => {
  // The fake connection delivers a video track here too, so hasVideo must follow isOn and not just
  // the track.
  await tells({ kind: 'offer', session: 'site', sdp: 'his', isOn: false });
  expect(seen).toMatchObject([{ session: 'site', hasVideo: false }]);
  await tells({ kind: 'camera', session: 'site', isOn: true });
  expect(seen).toMatchObject([{ session: 'site', hasVideo: true }]);
});
