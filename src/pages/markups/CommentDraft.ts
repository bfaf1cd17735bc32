import { type Id, newKey } from '#/core/ids';
import { md5 } from '#/platform/crypto';
import type { MentionUser } from '#/services/markups';
import { insertMentions, longestComment, receiversOf } from './mentions';

/**
 * A comment that is being written. It goes along from the bar at the foot of a markup to the page with more room and
 * back, so that nothing is lost on the way to the people whom it mentions.
 */
export class CommentDraft {
  caret: number;
  /** Another one for each comment that is written here. */
  private id = newKey();

  constructor(
    public text = '',
    /** Receivers who need no mention. */
    private readonly always: readonly Id[] = [],
    /** Everybody who was picked for it, or for another comment on the same document. */
    readonly known: MentionUser[] = [],
  ) {
    this.caret = text.length;
  }

  get isEmpty(): boolean {
    return !this.text.trim();
  }

  /**
   * The same for every try with one text, so that a comment whose receipt was lost does not stand there twice. Another
   * text has another key: under the same one it would take the place of the first.
   */
  get idempotencyKey(): string {
    return md5(`${this.id} ${this.text}`);
  }

  get receiverIds(): Id[] {
    return [...new Set([...receiversOf(this.text, this.known), ...this.always])];
  }

  write(text: string): void {
    this.text = text.slice(0, longestComment);
  }

  mention(users: readonly MentionUser[]): void {
    this.known.push(...users);
    Object.assign(this, insertMentions(this.text, Math.min(this.caret, this.text.length), users));
  }

  /** Begins anew once a text has been sent. What was written meanwhile stays, and is another comment. */
  clear(sent: string): void {
    if (this.text === sent) Object.assign(this, { text: '', caret: 0 });
    this.id = newKey();
  }
}
