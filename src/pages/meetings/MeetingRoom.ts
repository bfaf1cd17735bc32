import { newKey } from '#/core/ids';
import { logError } from '#/core/log';
import { createConnection } from '#/platform/media/webRtc';
import { getSignals, type Signal, sendSignal } from '#/services/meetings';

/** Another participant in the room, with the received audio and video. */
export interface Participant {
  /** Identifies one visit of the member to the room. */
  session: string;
  memberId: string;
  stream?: MediaStream;
  /** True if the participant's camera is on and its video arrives. */
  hasVideo: boolean;
}

interface Peer extends Omit<Participant, 'hasVideo'> {
  connection: RTCPeerConnection;
  sendsVideo: boolean;
  isCameraOn: boolean;
}

interface RoomOptions {
  roomId: string;
  me: string;
  /** Number of the last signal that was sent before the user entered. */
  after: number;
  iceServers?: RTCIceServer[];
  /** The user's audio and video, as sent to the others. */
  media: MediaStream;
  onChange: (participants: Participant[]) => void;
  /** Called if the meeting has ended, or if the user has entered it on another device. */
  onKicked: () => void;
}

const pause = (time: number) => new Promise<void>((done) => setTimeout(done, time));

/** In milliseconds: for the search for ICE candidates, and before a failed request is repeated. */
const WAIT = 2000;

/** Waits for all ICE candidates, so that one message can carry them. */
const gatherCandidates = (connection: RTCPeerConnection) =>
  Promise.race([
    pause(WAIT),
    new Promise<void>((done) => {
      const look = () => connection.iceGatheringState === 'complete' && done();
      connection.addEventListener('icegatheringstatechange', look);
      look();
    }),
  ]);

/**
 * A meeting in which every participant sends to every other one. A newcomer says hello, and those present call the
 * newcomer. The server only passes the messages on.
 */
export class MeetingRoom {
  private session = newKey();
  private readonly peers = new Map<string, Peer>();
  private readonly aborter = new AbortController();
  /**
   * True once the server has returned our own hello. If two participants enter together, only the earlier one calls.
   */
  private hasEntered = false;
  /** True if the server has told the others that this client is gone, because it was silent for too long. */
  private isForgotten = false;

  constructor(private readonly options: RoomOptions) {}

  async enter(): Promise<void> {
    void this.receiveSignals();
    await this.sendToOthers({ kind: 'hello' });
  }

  leave(): void {
    if (this.aborter.signal.aborted) return;
    this.aborter.abort();
    this.sendToOthers({ kind: 'leave' }).catch((error) => logError('leaving a meeting', error));
    for (const session of [...this.peers.keys()]) this.removePeer(session);
  }

  /** Tells the others whether the user's camera is on. */
  sendCameraState(isOn: boolean): void {
    this.sendToOthers({ kind: 'camera', isOn }).catch((error) => logError('camera of a meeting', error));
  }

  private sendToOthers(data: object): Promise<unknown> {
    return sendSignal(this.options.roomId, { ...data, session: this.session });
  }

  /** For messages for which the others wait: retries until the message is sent or no longer wanted. */
  private async sendUntilDone(isWanted: () => boolean, message: () => { kind: string }): Promise<void> {
    while (isWanted()) {
      const data = message();
      try {
        await this.sendToOthers(data);
        return;
      } catch (error) {
        logError(`${data.kind} of a meeting`, error);
        await pause(WAIT);
      }
    }
  }

  /** Says hello as a newcomer, because the others have closed their connections and would not call again. */
  private enterAgain(): void {
    for (const session of [...this.peers.keys()]) this.removePeer(session);
    this.session = newKey();
    this.hasEntered = false;
    this.isForgotten = false;
    void this.sendUntilDone(
      () => !this.aborter.signal.aborted,
      () => ({ kind: 'hello' }),
    );
  }

  private async receiveSignals(): Promise<void> {
    const { roomId } = this.options;
    const { signal } = this.aborter;
    let { after } = this.options;
    while (!signal.aborted) {
      try {
        for (const message of await getSignals(roomId, after, signal)) {
          after = message.n;
          if (!signal.aborted) await this.handleSignal(message);
        }
        // Only now, because a later message may say that the user has entered on another device meanwhile.
        if (this.isForgotten && !signal.aborted) this.enterAgain();
      } catch (error) {
        if (signal.aborted) return;
        logError('messages of a meeting', error);
        await pause(WAIT);
      }
    }
  }

  private async handleSignal({ from = '', data }: Signal): Promise<void> {
    const { me, onKicked } = this.options;
    const { kind, session, to, sdp, isOn = true } = data as Record<string, string | undefined> & { isOn?: boolean };
    if (kind === 'closed') return onKicked();
    if (session === this.session) {
      this.hasEntered = true;
      if (kind === 'leave') this.isForgotten = true;
    }
    if (!session || session === this.session || (to && to !== this.session)) return;
    const peer = this.peers.get(session);
    if (kind === 'hello') {
      // A message whose reply was lost arrives twice.
      if (!this.hasEntered || peer) return;
      if (from === me) onKicked();
      else await this.sendOffer(session, from);
    } else if (kind === 'offer') await this.sendAnswer(session, from, String(sdp), isOn);
    else if (kind === 'leave') this.removePeer(session);
    else if (peer) {
      peer.isCameraOn = isOn;
      if (kind === 'answer') await peer.connection.setRemoteDescription({ type: 'answer', sdp: String(sdp) });
      this.reportParticipants();
    }
  }

  private async sendOffer(session: string, memberId: string): Promise<void> {
    const peer = this.addPeer(session, memberId, () => this.sendOffer(session, memberId));
    const { connection } = peer;
    // The others only send what the offer asks for, so ask for each kind that the user does not send.
    for (const kind of ['audio', 'video']) {
      const isSent = this.options.media.getTracks().some((track) => track.kind === kind);
      if (!isSent) connection.addTransceiver(kind, { direction: 'recvonly' });
    }
    await connection.setLocalDescription(await connection.createOffer());
    await gatherCandidates(connection);
    void this.sendDescription('offer', peer);
  }

  private async sendAnswer(session: string, memberId: string, sdp: string, isCameraOn: boolean): Promise<void> {
    const peer = this.addPeer(session, memberId);
    const { connection } = peer;
    peer.isCameraOn = isCameraOn;
    await connection.setRemoteDescription({ type: 'offer', sdp });
    await connection.setLocalDescription(await connection.createAnswer());
    await gatherCandidates(connection);
    void this.sendDescription('answer', peer);
  }

  /** Sends an offer or answer. Also tells whether the camera is on, because a newcomer cannot know. */
  private sendDescription(kind: 'offer' | 'answer', { session, connection }: Peer): Promise<void> {
    const hasCameraOn = () => this.options.media.getTracks().some((track) => track.kind === 'video' && track.enabled);
    return this.sendUntilDone(
      () => this.peers.get(session)?.connection === connection,
      () => ({ kind, to: session, sdp: connection.localDescription?.sdp, isOn: hasCameraOn() }),
    );
  }

  /** Opens a new connection to a participant. `reconnect` runs if the connection breaks. */
  private addPeer(session: string, memberId: string, reconnect?: () => Promise<void>): Peer {
    // A member who comes again has lost the earlier visit, even if its connection has not failed yet.
    for (const known of [...this.peers.values()]) if (known.memberId === memberId) this.removePeer(known.session);
    const { media, iceServers } = this.options;
    const connection = createConnection({ iceServers });
    const peer: Peer = { session, memberId, connection, sendsVideo: false, isCameraOn: true };
    this.peers.set(session, peer);
    for (const track of media.getTracks()) connection.addTrack(track, media);
    connection.addEventListener('track', ({ track, streams: [stream] }) => {
      if (stream) peer.stream = stream;
      if (stream && track.kind === 'video') peer.sendsVideo = true;
      this.reportParticipants();
    });
    connection.addEventListener('connectionstatechange', () => {
      if (this.peers.get(session) !== peer) return;
      if (connection.connectionState !== 'failed') return this.reportParticipants();
      this.removePeer(session);
      reconnect?.().catch((error) => logError('calling again', error));
    });
    return peer;
  }

  private removePeer(session: string): void {
    this.peers.get(session)?.connection.close();
    this.peers.delete(session);
    this.reportParticipants();
  }

  private reportParticipants(): void {
    if (this.aborter.signal.aborted) return;
    const participants = [...this.peers.values()].map(({ connection, sendsVideo, isCameraOn, ...peer }) => ({
      ...peer,
      // Hide the video of a broken connection, because a frozen picture misleads the viewer.
      hasVideo: sendsVideo && isCameraOn && connection.connectionState !== 'disconnected',
    }));
    this.options.onChange(participants);
  }
}
