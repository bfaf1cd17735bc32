import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { tagOf, toBillTypeColor } from '#/core/constants';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space, stateTag } from '#/core/tokens';
import { ActionModal } from '#/widgets/ActionModal';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/Buttons';
import { loadIcon } from '#/widgets/icons';
import { type CardAction, cardActions } from '../bills/list/cardActions';

interface Props {
  title: string;
  icon?: string;
  /** The word for the bill's state. */
  state?: string;
  /** The word whose colours the state has, where a tenant calls it by another. */
  stateMeaning?: string;
  /** Stands beside the title. */
  note?: string;
  /** Names the bill to those who cannot see the card. */
  label?: string;
  /** Marks a special kind of bill. */
  flag?: string;
  actions?: readonly CardAction[];
  onAction?: (action: CardAction) => void;
  onPress: () => void;
  children: ReactNode;
}

/** These cannot be taken back, so the user is asked first. */
const questions: { [Action in CardAction]?: { title: string; text: string; confirm: string } } = {
  delete: { title: '是否确认删除？', text: '删除当前数据后，数据不可恢复哦！', confirm: '删除' },
  qualify: { title: '是否确认设为合格？', text: '设为合格后，数据不可恢复哦！', confirm: '设为合格' },
};

function ActionButton({ action, onAction }: { action: CardAction; onAction?: (action: CardAction) => void }) {
  const word = cardActions[action];
  const isFollowUp = action === 'rectify' || action === 'review';
  const tint = isFollowUp ? AppTheme.imageTintColor : toBillTypeColor(word, color.text);
  const question = questions[action];
  const run = () => onAction?.(action);
  const ask = () =>
    question &&
    ActionModal.alertConfirm(t(question.title), t(question.text), undefined, {
      text: t(question.confirm),
      onPress: run,
    });
  return (
    <StatusActionButton
      text={t(word)}
      noShadow
      color={isFollowUp ? color.white : tint}
      style={[
        styles.button,
        { borderColor: tint, backgroundColor: isFollowUp ? tint : color.white, minWidth: isFollowUp ? 80 : 58 },
      ]}
      onClick={question ? ask : run}
    />
  );
}

/** A bill in a list: what it is, its state, and what the user can do with it. */
export function BillCard(props: Props) {
  const { title, icon = 'icon_time_black', state, stateMeaning = state, note, label, flag, actions = [] } = props;
  const noteColours = { color: AppTheme.primaryColor, backgroundColor: AppTheme.fourthColor };
  const tag = tagOf(stateMeaning ?? '') ?? stateTag.draft;
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        aria-label={label}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
        onPress={props.onPress}
      >
        <View style={styles.header}>
          <Image source={loadIcon(icon)} style={styles.icon} tintColor={color.hint} />
          <AppText style={styles.title}>{title}</AppText>
          <View style={styles.middle}>
            {!!note && (
              <AppText numberOfLines={1} style={[styles.note, noteColours]}>
                {note}
              </AppText>
            )}
          </View>
          {!!state && (
            <AppText style={[styles.state, { color: tag.text, backgroundColor: tag.ground }]}>{state}</AppText>
          )}
        </View>
        {props.children}
      </Pressable>
      {(actions.length > 0 || !!flag) && (
        <View style={styles.actions}>
          {actions.map((action) => (
            <ActionButton key={action} action={action} onAction={props.onAction} />
          ))}
          {!!flag && <AppText style={styles.flag}>{flag}</AppText>}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginHorizontal: space.card, marginBottom: 10, borderRadius: radius.card, backgroundColor: color.white },
  main: { paddingHorizontal: space.card, paddingBottom: space.card, borderRadius: radius.card, outlineOffset: -2 },
  pressed: { opacity: 0.6 },
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 6 },
  icon: { width: 16, height: 16 },
  title: { color: color.textSecond, fontSize: font.body },
  middle: { flex: 1, alignItems: 'flex-start' },
  note: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 10,
    fontSize: font.tag,
  },
  state: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: 4, fontSize: font.note, overflow: 'hidden' },
  actions: {
    minHeight: 50,
    flexDirection: 'row-reverse',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.card,
    borderTopWidth: 1,
    borderColor: color.line,
  },
  button: { height: size.buttonInCard },
  flag: {
    marginRight: 'auto',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    color: stateTag.done.text,
    backgroundColor: stateTag.done.ground,
    fontSize: font.note,
  },
});
