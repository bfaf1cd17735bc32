import type { Id } from '#/core/ids';
import type { MentionUser } from '#/services/markups';

/** What a comment holds at most. */
export const longestComment = 255;

const mentionOf = ({ name }: MentionUser) => `@${name} `;

/** A piece of a text; mentions stand out. */
interface TextRun {
  text: string;
  isMention?: boolean;
}

/** Cuts a text into mentions of known people and what stands between them. */
export function toRuns(text: string, known: readonly MentionUser[]): TextRun[] {
  const mentions = new Set(known.map(mentionOf));
  return text.split(/(@[^@\s]+\s)/).flatMap((piece): TextRun[] => {
    if (!piece) return [];
    if (!mentions.has(piece)) return [{ text: piece }];
    return [{ text: piece.slice(0, -1), isMention: true }, { text: ' ' }];
  });
}

/** Who is meant by a text: everybody who was picked under a name that it mentions. */
export const receiversOf = (text: string, known: readonly MentionUser[]): Id[] => [
  ...new Set(known.filter((user) => `${text} `.includes(mentionOf(user))).map(({ userId }) => userId)),
];

/**
 * Puts mentions where the user writes, in the place of an "@" that he has typed there himself. One that the comment has
 * no more room for is left out.
 */
export function insertMentions(text: string, at: number, users: readonly MentionUser[]) {
  const before = text.slice(0, at).replace(users.length ? /@$/ : '', '');
  const after = text.slice(at);
  let mentions = '';
  for (const mention of users.map(mentionOf)) {
    if (before.length + mentions.length + mention.length + after.length <= longestComment) mentions += mention;
  }
  return { text: before + mentions + after, caret: before.length + mentions.length };
}
