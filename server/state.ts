import { randomBytes } from 'node:crypto';
import type { Answer } from './answer';

const hour = 3600_000;

interface Session {
  username: string;
  expires: number;
}

/** The stored reply to a request, for repetitions with the same idempotency key. */
interface KeptReply {
  /** Digest of the request, to distinguish a repetition from a corrected form. */
  request: string;
  answer: Answer;
  /** Ids of the records that the request has created. */
  ids: number[];
}

/** All data of this server. A restart or reset restores the initial state. */
export class State {
  private startedAt = Date.now();
  readonly sessions = new Map<string, Session>();
  readonly keptReplies = new Map<string, KeptReply>();
  private readonly records = new Map<unknown, unknown>();
  private lastId = 100_000;

  /**
   * The records that `create` returns. They are created at the first access. `startedAt` allows deadlines relative to
   * the server's start.
   */
  of<T>(create: (startedAt: number) => T): T {
    if (!this.records.has(create)) this.records.set(create, create(this.startedAt));
    return this.records.get(create) as T;
  }

  /** Restores the initial state, as after a restart. */
  reset() {
    this.startedAt = Date.now();
    for (const known of [this.sessions, this.keptReplies, this.records]) known.clear();
  }

  newId() {
    this.lastId += 1;
    return this.lastId;
  }

  openSession(username: string) {
    const token = randomBytes(24).toString('hex');
    const expires = Date.now() + 12 * hour;
    this.sessions.set(token, { username, expires });
    return { access_token: token, token_type: 'bearer', exp: Math.floor(expires / 1000) };
  }

  userOf(token: string): string | undefined {
    const session = this.sessions.get(token);
    return session && session.expires > Date.now() ? session.username : undefined;
  }
}
