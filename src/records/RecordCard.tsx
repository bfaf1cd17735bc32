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

/** A short text on a tinted background. */
export const StateTag = ({ text, colours }: { text: string; colours: StateColours }) => (
  <AppText style={[styles.tag, { color: colours.text, backgroundColor: colours.ground }]}>{t(text)}</AppText>
);

interface HeaderProps {
  title: string;
  /** The title is the record's name. Otherwise it is the time of the last change. */
  isName?: boolean;
  icon?: string;
  /** Shown beside the title. */
  note?: string;
  /** The tag at the right: the name of the record's state, or a view. */
  state?: ReactNode;
  /** The standard name of the state, which determines the colours. Needed if the tenant uses another name. */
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
  /** Replaces the line with the title. */
  header?: ReactNode;
  /** The record's name. Screen readers read it out with each action. */
  label?: string;
  /** Texts below the body, each on its own line. */
  lines?: readonly (string | false | undefined)[];
  actions?: readonly RecordAction[];
  /** A tag for special records, shown beside the actions. */
  flag?: string;
  /** Replaces the actions. */
  foot?: ReactNode;
  /** Shown at the bottom if there are no actions. A press opens the record, as on the rest of the card. */
  tip?: ReactNode;
  /** Opens the record's page. Records without a page show everything on the card. */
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
      {/* A delete button alone would stand out too much on a card. It is then only on the record's page. */}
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
