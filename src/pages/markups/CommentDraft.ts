import { type Id, newKey } from '#/core/ids';
import { md5 } from '#/platform/crypto';
import type { MentionUser } from '#/services/markups';
import { insertMentions, longestComment, receiversOf } from './mentions';

/**
 * A comment that is being written. The sheet and the page for comments share it, so that no text is lost when the user
 * switches between them or chooses people to mention.
 */
export class CommentDraft {
  caret: number;
  /** A new id for each comment. */
  private id = newKey();

  constructor(
    public text = '',
    /** Users who get the comment without being mentioned. */
    private readonly always: readonly Id[] = [],
    /** All users who were chosen for this comment or for another one on the same document. */
    readonly known: MentionUser[] = [],
  ) {
    this.caret = text.length;
  }

  get isEmpty(): boolean {
    return !this.text.trim();
  }

  /**
   * The key is the same for every retry of a text, so that a comment whose reply was lost isn't created twice. A
   * changed text has a new key, since otherwise it would replace the first comment.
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

  /** Starts a new comment after a text was sent. Text that was written since then is kept for the new comment. */
  clear(sent: string): void {
    if (this.text === sent) Object.assign(this, { text: '', caret: 0 });
    this.id = newKey();
  }
}
