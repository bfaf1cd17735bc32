import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { tagOf } from '#/core/constants';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space, stateTag } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import type { RecordAction } from '#/widgets/buttons/recordActions';
import { loadIcon } from '#/widgets/icons/icons';
import { CardAction, CardFoot } from './CardActions';

export type StateColours = (typeof stateTag)[keyof typeof stateTag];

/** A word on a tinted ground. */
export const StateTag = ({ text, colours }: { text: string; colours: StateColours }) => (
  <AppText style={[styles.tag, { color: colours.text, backgroundColor: colours.ground }]}>{t(text)}</AppText>
);

interface HeaderProps {
  title: string;
  /** The title names the record; else it says when it was changed. */
  isName?: boolean;
  icon?: string;
  /** Stands beside the title. */
  note?: string;
  /** The tag at the right: the word for the record's state, unless the caller draws one. */
  state?: ReactNode;
  /** The word whose colours the state has, where a tenant calls it by another. */
  stateMeaning?: string;
}

export function CardHeader({ title, isName, icon = 'icon_time_black', note, ...tag }: HeaderProps) {
  const { state, stateMeaning = state } = tag;
  const noteColours = { color: AppTheme.primaryColor, backgroundColor: AppTheme.fourthColor };
  return (
    <View style={styles.header}>
      <Image source={loadIcon(icon)} style={styles.icon} tintColor={isName ? AppTheme.imageTintColor : color.hint} />
      <AppText style={[styles.title, isName && styles.name]}>{title}</AppText>
      <View style={styles.middle}>
        {!!note && (
          <AppText numberOfLines={1} style={[styles.note, noteColours]}>
            {note}
          </AppText>
        )}
      </View>
      {typeof state === 'string'
        ? !!state && <StateTag text={state} colours={tagOf(String(stateMeaning)) ?? stateTag.draft} />
        : state}
    </View>
  );
}

interface Props extends Partial<HeaderProps> {
  /** Takes the place of the title line. */
  header?: ReactNode;
  /** Names the record in its actions, for those who cannot see the card around them. */
  label?: string;
  /** Below the body, one under the other. */
  lines?: readonly (string | false | undefined)[];
  actions?: readonly RecordAction[];
  /** Marks a special kind of record, beside its actions. */
  flag?: string;
  /** Takes the place of the actions. */
  foot?: ReactNode;
  /** The foot where nothing can be done: it leads to the record as the rest of the card does. */
  tip?: ReactNode;
  /** Of a record that has a page; others show all here. */
  onPress?: () => void;
  onLongPress?: () => void;
  /** The body. */
  children?: ReactNode;
}

/** A record in a list: what it is, its state, and what the user can do with it. */
export function RecordCard({ header, label, lines = [], actions = [], flag, foot, tip, ...rest }: Props) {
  const { onPress, onLongPress, children, ...own } = rest;
  const [losing, others] = [true, false].map((isLosing) =>
    actions.filter(({ tone }) => (tone === 'danger') === isLosing),
  );
  const draw = (shown: readonly RecordAction[] = []) =>
    shown.map((action) => <CardAction key={action.text} action={action} record={label} />);
  const mark = !!flag && <StateTag text={flag} colours={stateTag.done} />;
  return (
    <View style={styles.card}>
      <Pressable
        role={onPress && 'button'}
        disabled={!onPress}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
        onPress={onPress}
        onLongPress={onLongPress}
      >
        <View style={styles.body}>
          {header ?? <CardHeader {...own} title={own.title ?? ''} />}
          {children}
          {lines.map(
            (line) =>
              !!line && (
                <AppText key={line} style={styles.line}>
                  {line}
                </AppText>
              ),
          )}
        </View>
        {tip ?? (!others?.length && mark && <CardFoot flag={mark} />)}
      </Pressable>
      {/* Alone a deletion would be the loudest thing on the card; the record's own page offers it then. */}
      {foot ??
        (!!others?.length && (
          <CardFoot
            flag={
              <>
                {mark}
                {draw(losing)}
              </>
            }
          >
            {draw(others)}
          </CardFoot>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginHorizontal: space.card, marginBottom: 10, borderRadius: radius.card, backgroundColor: color.white },
  main: { borderRadius: radius.card, outlineOffset: -2 },
  body: { paddingHorizontal: space.card, paddingBottom: space.card },
  pressed: { opacity: 0.6 },
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 8 },
  icon: { width: 16, height: 16 },
  title: { flexShrink: 1, color: color.textSecond, fontSize: font.body },
  name: { color: color.text, fontSize: font.value },
  middle: { flex: 1, alignItems: 'flex-start' },
  note: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 10, fontSize: font.tag },
  tag: {
    flexShrink: 0,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    fontSize: font.note,
    overflow: 'hidden',
  },
  line: { marginTop: 6, color: color.textSecond, fontSize: font.body },
});
