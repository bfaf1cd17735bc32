import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, inColumn, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { CommentDraft } from '../CommentDraft';
import { openMentionPicker } from '../people/openMentionPicker';
import { type CommentTarget, type MarkupDocument, placeOf } from '../target';
import { CommentCounter } from './CommentCounter';
import { MentionInput } from './MentionInput';
import { useSend } from './useSend';

interface Writing {
  target: CommentTarget;
  draft: CommentDraft;
}

/** The parameters that web modules pass instead. */
interface PlainParams {
  modelInfo?: Partial<MarkupDocument> & Pick<CommentTarget, 'markupId' | 'sourceSubtype'>;
  isIntegration?: boolean;
  /** The comment to which the user replies. */
  markupCommentId?: Id;
  content?: string;
  /** Users who get the comment without being mentioned. */
  atUsers?: { userId: Id }[] | null;
}

type Params = (Writing | PlainParams) & {
  /** Whether the user can mention other people. */
  needAt?: boolean;
};

const writingOf = (params: Params): Writing => {
  if ('draft' in params) return params;
  const { modelInfo = {}, isIntegration = false, markupCommentId, content, atUsers } = params;
  const { modelVersionId = '', markupId, moduleCode, sourceSubtype } = modelInfo;
  const place = placeOf({ ...modelInfo, modelVersionId, isIntegration });
  return {
    target: { place, markupId, markupCommentId, moduleCode, sourceSubtype },
    draft: new CommentDraft(
      content,
      atUsers?.map(({ userId }) => userId),
    ),
  };
};

/** A page for writing a longer comment or a reply. */
export default function DocMarkupEditCommentPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { key: string; params?: Params };
}) {
  const { params = {} } = route;
  const { needAt = true } = params;
  const [{ target, draft }] = useState(() => writingOf(params));
  /** A new key creates the field again, so that the caret is placed after the inserted text. */
  const [field, setField] = useState(0);
  const [, redraw] = useState({});
  const goBack = () => storage.goBack(navigation);
  // Close only this page, since the user may have left it while the comment was sent.
  const send = useSend(target, draft, () => storage.goBack(navigation, route.key));
  const mention = () => {
    const { containerId: modelVersionId, projectId } = target.place;
    openMentionPicker(navigation, { modelVersionId, projectId }, (users) => {
      draft.mention(users);
      setField((before) => before + 1);
    });
  };
  return (
    <AboveKeyboard style={styles.page}>
      <PageHeader
        title={t('写评论')}
        left={<BarItems.LeftBarItem text={t('取消')} onPress={goBack} />}
        right={<BarItems.RightBarItem text={t('发送')} disabled={draft.isEmpty} onPress={() => void send()} />}
      />
      <MentionInput key={field} draft={draft} onChange={() => redraw({})} style={styles.input} />
      {needAt && (
        <Pressable role="button" aria-label={t('提到他人')} style={styles.bar} onPress={mention}>
          <AppText style={styles.at}>@</AppText>
          <CommentCounter count={draft.text.length} />
        </Pressable>
      )}
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  input: { ...inColumn.form, flex: 1, padding: 16, color: color.text, fontSize: font.value },
  bar: {
    ...inColumn.form,
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderColor: color.lineDay,
    backgroundColor: color.page,
  },
  at: { color: color.textSecond, fontSize: 24 },
});
