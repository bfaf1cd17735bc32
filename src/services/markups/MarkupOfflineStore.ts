import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { openDatabase } from '#/platform/storage/sql';
import { LocalTableBase } from '#/platform/storage/table';
import { openOnce } from '#/platform/window/openOnce';
import { noNetworkError } from '#/transport/deadLine';
import { clearPictures } from '../documents/keptPictures';
import type { CommentPage, Markup, MarkupComment, MarkupPlace } from './api';

/** All markups of a file, those of the user, or those that mention the user. */
export type MarkupListType = 'all' | 'my' | '@me';

const listTypes: MarkupListType[] = ['all', 'my', '@me'];

const table = openOnce(async () => new LocalTableBase('markups', await openDatabase('markups.db')));

/** Several users may share a device. Each finds only the markups that were loaded for them. */
const keyOf = ({ containerId, sourceId }: MarkupPlace, ...rest: Id[]) =>
  [storage.getMemberId(), containerId, sourceId, ...rest].join('/');

/** A list that was never loaded is unknown, not empty. */
const kept = <T>(value: T | null): T => {
  if (value === null) throw noNetworkError();
  return value;
};

/** Keeps the markups of files for offline use. The web edition keeps nothing. */
export const MarkupOfflineStore = {
  async saveMarkupList(type: MarkupListType, place: MarkupPlace, list: readonly Markup[]): Promise<void> {
    if (!isWebClient()) await (await table()).updateJson(keyOf(place, type), list);
  },

  async getMarkupList(type: MarkupListType, place: MarkupPlace): Promise<Markup[]> {
    return kept(await (await table()).queryDataValueJson<Markup[]>(keyOf(place, type)));
  },

  /** Changes or removes one markup in every list that contains it. */
  async changeMarkup(place: MarkupPlace, markupId: Id, change: (markup: Markup) => Markup | undefined): Promise<void> {
    if (isWebClient()) return;
    const rows = await table();
    for (const type of listTypes) {
      const list = await rows.queryDataValueJson<Markup[]>(keyOf(place, type));
      const changed = list?.flatMap((markup) => (sameId(markup.markupId, markupId) ? (change(markup) ?? []) : markup));
      if (changed) await rows.updateJson(keyOf(place, type), changed);
    }
  },

  /** The first page replaces the stored comments, later pages are added. */
  async saveCommentList(place: MarkupPlace, markupId: Id, comments: MarkupComment[], from: number): Promise<void> {
    if (isWebClient()) return;
    const rows = await table();
    const key = keyOf(place, 'comments', markupId);
    const before = from ? ((await rows.queryDataValueJson<MarkupComment[]>(key)) ?? []) : [];
    await rows.updateJson(key, [...before.slice(0, from), ...comments]);
  },

  async getCommentList(place: MarkupPlace, markupId: Id, page: number, size: number): Promise<CommentPage> {
    const key = keyOf(place, 'comments', markupId);
    const comments = kept(await (await table()).queryDataValueJson<MarkupComment[]>(key));
    const end = (page + 1) * size;
    return { content: comments.slice(page * size, end), last: end >= comments.length, totalElements: comments.length };
  },

  async clear(): Promise<void> {
    await Promise.all([clearPictures(), table().then((rows) => rows.clear())]);
  },
};
