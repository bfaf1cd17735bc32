import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { popupHost } from '#/widgets/sheets/popupHost';
import { SheetFrame } from '#/widgets/sheets/SheetFrame';
import type { CommentDraft } from '../CommentDraft';
import type { CommentTarget } from '../target';
import { CommentCounter } from './CommentCounter';
import { MentionInput } from './MentionInput';
import { useSend } from './useSend';

interface Props {
  target: CommentTarget;
  draft: CommentDraft;
  /** Opens the page for choosing people to mention. */
  onMention: () => void;
  /** Opens the page with a larger field. */
  onWiden: () => void;
}

const host = popupHost({ position: 'bottom' }, (view) => <SheetFrame>{view}</SheetFrame>);

function DocMarkupCommentBar({ target, draft, onMention, onWiden }: Props) {
  const [, redraw] = useState({});
  const send = useSend(target, draft, host.close);
  const leave = (open: () => void) => () => {
    host.close();
    open();
  };
  return (
    <View style={styles.bar}>
      <View style={styles.box}>
        <MentionInput draft={draft} onChange={() => redraw({})} style={styles.input} />
        <View style={styles.foot}>
          <Pressable role="button" aria-label={t('提到他人')} style={styles.button} onPress={leave(onMention)}>
            <AppText style={styles.at}>@</AppText>
          </Pressable>
          <CommentCounter count={draft.text.length} />
        </View>
      </View>
      <View style={styles.side}>
        <Pressable role="button" aria-label={t('全屏编辑')} style={styles.button} onPress={leave(onWiden)}>
          <Image source={loadIcon('icon_doc_full')} style={styles.icon} tintColor={color.textSecond} />
        </Pressable>
        <Pressable role="button" aria-disabled={draft.isEmpty} style={styles.button} onPress={() => void send()}>
          <AppText style={[styles.send, { color: draft.isEmpty ? color.hint : AppTheme.labelTextActionColor }]}>
            {t('发送')}
          </AppText>
        </Pressable>
      </View>
    </View>
  );
}

/** A sheet for writing a comment on a markup. Unsent text stays in the draft. */
export const DocMarkupCommentSheet = {
  show: (props: Props) => host.show(<DocMarkupCommentBar {...props} />, t('写评论')),
  close: host.close,
};

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 8, padding: 12, backgroundColor: color.page },
  box: {
    flex: 1,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  input: { height: 96, padding: 12, color: color.text, fontSize: font.value },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingRight: 12 },
  side: { justifyContent: 'space-between' },
  button: { minWidth: size.target, minHeight: size.target, alignItems: 'center', justifyContent: 'center' },
  at: { color: color.textSecond, fontSize: 24 },
  icon: { width: 20, height: 20 },
  send: { fontSize: font.value, fontWeight: 'bold' },
});
