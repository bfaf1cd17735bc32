/*
 * Shows a markup with its comments page by page and lets the user write, delete and close. The
 * route's parameters give the first values, and the list's answers and the user's actions then
 * update the local state. One draft lives as long as the page and is handed to the comment sheet,
 * the people picker and the wide editor, so they all work on the same text. Without a connection
 * to the server, the controls for changes are hidden.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, inColumn, radius, size } from '#/core/tokens';
import { getModelMarkupComments, type Markup, type MarkupComment } from '#/services/markups';
import { useReachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { RowMenu } from '#/widgets/RowMenu';
import { CommentDraft } from './CommentDraft';
import { CommentRow } from './CommentRow';
import { closeMarkup, deleteComment, deleteMarkup } from './changes';
import { DocMarkupCommentSheet } from './comment/CommentSheet';
import { MarkupHeader } from './MarkupHeader';
import { canShowPlace, openMarkedPlace } from './openMarkedPlace';
import { openMentionPicker } from './people/openMentionPicker';
import { MARKUPS_CHANGED, type MarkupDocument, placeOf, targetOf } from './target';

/**
 * The page splits these parameters into the markup, the reply flag and the rest, which is the
 * document.
 */
interface Params extends MarkupDocument {
  markup: Markup;
  /** Opens the field for a comment at once. */
  reply?: boolean;
}

const keyOf = ({ commentId }: MarkupComment) => String(commentId);
/**
 * Kept outside the component so that each render passes the same array.
 */
const changes = [MARKUPS_CHANGED];

/** How long the transition between two pages takes at most, in milliseconds. */
const BACK = 400;

/** A markup with all its comments. */
export default function DocMarkupDetailPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { key: string; params: Params };
}) {
  const { markup, reply, ...document } = route.params;
  const { markupId } = markup;
  const { bottom } = useSafeAreaInsets();
  // The route's parameters don't change when the markup is closed here, so the page remembers it
  // itself.
  const [isClosed, setClosed] = useState(!!markup.closed);
  // The count from the parameters bridges the time until the first page of comments arrives.
  const [total, setTotal] = useState(markup.commentCount ?? 0);
  // The draft is created once and changed in place. If the document brings a list of mentioned
  // users, the draft adds newly chosen people to that same array, so they stay known for other
  // comments on the document.
  const [draft] = useState(() => new CommentDraft('', [], document.mentioned));
  const place = placeOf(document);
  const isOnline = useReachesServer();
  // Being offline counts as not being the author, which hides the menu and the bins.
  const isOwn = (creatorId: Markup['creatorId']) => isOnline && sameId(creatorId, storage.getMemberId());

  const list = useRecords({
    load: async (page) => {
      const answer = await getModelMarkupComments(place, markupId, page);
      // Every loaded page brings the current total, so the header also follows changes made by
      // others.
      setTotal(answer.totalElements);
      return answer;
    },
    query: null,
    keyOf,
    reloadOn: changes,
  });

  // Opens the sheet on the shared draft. It can run many times for one text, because it calls
  // itself after people were chosen.
  const write = () => {
    const target = targetOf(document, markupId);
    DocMarkupCommentSheet.show({
      target,
      draft,
      onMention: () =>
        openMentionPicker(navigation, document, (users) => {
          // The people enter the draft before the sheet opens again, so it starts with the
          // mentions in place.
          draft.mention(users);
          // The sheet waits for the way back from the picker. If the user has gone on to another
          // page within these 400 milliseconds, the route's name differs and no sheet opens there.
          setTimeout(() => storage.currentRouteName === 'DocMarkupDetailPage' && write(), BACK);
        }),
      // The editor gets the draft object itself and not its text, so what is typed there is still
      // here on return.
      onWiden: () => storage.pushNext(navigation, 'DocMarkupEditCommentPage', { target, draft }),
    });
  };

  // The ref keeps the value of the first render. A connection that comes back later doesn't open
  // the sheet by surprise.
  const opening = useRef(!!reply && !isClosed && isOnline);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, after the transition to this page
  useEffect(() => {
    if (!opening.current) return;
    const timer = setTimeout(() => {
      // Cleared when the timer fires and not when it starts, so that an effect that is cleaned up
      // early and run again can still open the sheet.
      opening.current = false;
      write();
    }, BACK);
    // Leaving the page during the transition cancels the sheet.
    return () => clearTimeout(timer);
  }, []);

  // The keys must match those of the menu rows below, since a key without an action is silently
  // ignored.
  const actions: Record<string, () => void> = {
    delete: () => deleteMarkup(place, markupId, () => storage.goBack(navigation, route.key)),
    // Closing stays on the page, but removes the menu's close row and the comment bar.
    close: () => closeMarkup(place, markupId, () => setClosed(true)),
  };
  const rows = [
    { key: 'delete', title: t('删除批注'), icon: 'icon_doc_delete' },
    ...(isClosed ? [] : [{ key: 'close', title: t('关闭批注'), icon: 'icon_success' }]),
  ];
  return (
    <View style={styles.page}>
      <PageHeader
        title={t('批注')}
        onBack={() => storage.goBack(navigation)}
        right={
          isOwn(markup.creatorId) && (
            <BarItems.RightBarItem
              imageSource={loadIcon('icon_doc_more_white')}
              label={t('更多')}
              onPress={(_navigation, _event, pressed) =>
                pressed && RowMenu.popover(pressed, rows, (key) => actions[key]?.())
              }
            />
          )
        }
      />
      <RecordList
        list={list}
        header={
          <MarkupHeader
            markup={markup}
            containerId={document.modelVersionId}
            total={total}
            action={{
              text: canShowPlace(document) ? t('查看位置') : t('查看文档'),
              // The button's text and this action use the same document, and the text tells
              // whether the place or just the document can be shown.
              onPress: () => openMarkedPlace(navigation, document, markup),
            }}
          />
        }
        empty={<AppText style={styles.empty}>{t('暂无评论')}</AppText>}
        renderRow={({ item }) => (
          <CommentRow
            comment={item}
            onDelete={isOwn(item.creatorId) ? () => deleteComment(place, markupId, item) : undefined}
          />
        )}
      />
      {isOnline && !isClosed && (
        <View style={[styles.bar, { paddingBottom: bottom + 8 }]}>
          <Pressable role="button" style={({ pressed }) => [styles.field, pressed && styles.pressed]} onPress={write}>
            <AppText style={styles.hint}>{t('评论')}</AppText>
          </Pressable>
        </View>
      )}
    </View>
  );
}

/**
 * The comment field only looks like an input. It is a button that opens the sheet, hence the
 * border and the pressed color.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  empty: { padding: 32, color: color.hint, fontSize: font.body, textAlign: 'center' },
  bar: { paddingTop: 8, paddingHorizontal: 12, backgroundColor: color.page },
  field: {
    ...inColumn.form,
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  pressed: { backgroundColor: color.line },
  hint: { color: color.hint, fontSize: font.value },
});
