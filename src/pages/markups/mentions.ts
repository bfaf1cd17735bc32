import type { Id } from '#/core/ids';
import type { MentionUser } from '#/services/markups';

/** The maximum length of a comment. */
export const longestComment = 255;

const mentionOf = ({ name }: MentionUser) => `@${name} `;

/** A part of a text. Mentions are highlighted. */
interface TextRun {
  text: string;
  isMention?: boolean;
}

/** Splits a text into mentions of known users and the text between them. */
export function toRuns(text: string, known: readonly MentionUser[]): TextRun[] {
  const mentions = new Set(known.map(mentionOf));
  return text.split(/(@[^@\s]+\s)/).flatMap((piece): TextRun[] => {
    if (!piece) return [];
    if (!mentions.has(piece)) return [{ text: piece }];
    return [{ text: piece.slice(0, -1), isMention: true }, { text: ' ' }];
  });
}

/** The receivers of a comment: all chosen users whose names it mentions. */
export const receiversOf = (text: string, known: readonly MentionUser[]): Id[] => [
  ...new Set(known.filter((user) => `${text} `.includes(mentionOf(user))).map(({ userId }) => userId)),
];

/**
 * Inserts mentions at the caret. They replace an "@" that the user has typed there. A mention is omitted if the comment
 * has no room for it.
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
