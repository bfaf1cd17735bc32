import type { ReactNode } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { nameOf } from '#/choosers/people/showName';
import { currentLanguage, t } from '#/core/i18n';
import { withColon } from '#/core/punctuation';
import { AppTheme } from '#/core/theme';
import { color, font, lineHeight, maxFontScale, size, space, wideWindow } from '#/core/tokens';
import type { BillPersonEntry } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';
import { CallPhoneView } from './CallPhoneView';
import { showReadTimes } from './showReadTimes';

export interface InfoRow {
  showType?: 'default' | 'info' | 'link' | 'phone' | 'userItems' | 'history' | 'multiLineContent' | 'line' | 'none';
  /** The row adds the colon. */
  leftTitle?: string;
  content?: ReactNode;
  /** Emphasises the content. */
  strong?: boolean;
  /** Only for "info" and "link" rows. */
  onClick?: () => void;
  phone?: string;
  /** Shown at the right end of a "phone" row. */
  rightContent?: ReactNode;
  /** The people of a "userItems" or "history" row. */
  data?: readonly BillPersonEntry[];
  /** The lines of a "multiLineContent" row. */
  contentList?: readonly { name: string }[];
  /** The hint in a "history" row. */
  tip?: string;
}

/** Minimum width of the titles in characters, including the colon. */
const LETTERS = 5;
/** Longer titles don't count for the common width, so that one of them doesn't move the values of all rows. */
const MOST_LETTERS = 9;

const labelled = (title: string) => (!title || /[:：]\s*$/.test(title) ? title : withColon(title));

/** The common width of the titles, in characters. It aligns the values of all rows. */
export const titleWidth = (rows: readonly InfoRow[]): number =>
  Math.max(
    LETTERS,
    ...rows.map(({ leftTitle = '' }) => labelled(leftTitle).length).filter((length) => length <= MOST_LETTERS),
  );

const Value = ({ children, link, strong }: { children: ReactNode; link?: boolean; strong?: boolean }) =>
  children && typeof children === 'object' ? (
    <View style={styles.value}>{children}</View>
  ) : (
    <AppText
      style={[styles.value, strong && styles.strong, link && [styles.link, { color: AppTheme.labelTextActionColor }]]}
    >
      {children === 0 ? 0 : children || '—'}
    </AppText>
  );

interface FrameProps {
  title?: string;
  letters?: number;
  onPress?: () => void;
  children: ReactNode;
}

const Frame = ({ title = '', letters = LETTERS, onPress, children }: FrameProps) => {
  const { fontScale, width } = useWindowDimensions();
  // Languages with longer words have a column of fixed width, in which titles may take two lines.
  const isShort = currentLanguage().startsWith('zh');
  const room =
    (isShort ? letters : width < wideWindow.dialogs ? 8.5 : 11) * font.value * Math.min(fontScale, maxFontScale);
  const content = (
    <>
      <AppText style={[styles.label, isShort ? { minWidth: room } : [styles.column, { width: room }]]}>
        {isShort ? labelled(title) : title.replace(/:\s*$/, '')}
      </AppText>
      {children}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <TouchTarget
      role="button"
      reach={{ y: (size.target - HEIGHT) / 2 }}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      onPress={onPress}
    >
      {content}
    </TouchTarget>
  );
};

/** The content beside the title. */
const contentOf = ({ showType, content, onClick, data = [], ...row }: InfoRow): ReactNode => {
  switch (showType) {
    case 'info':
      return (
        <>
          <Value>{content}</Value>
          {onClick && (
            <Image source={loadIcon('icon_benchmark')} style={styles.mark} tintColor={AppTheme.labelTextActionColor} />
          )}
        </>
      );
    case 'link':
      return <Value link>{content}</Value>;
    case 'history':
      return <Value link>{row.tip ?? t('点击查看查阅时间')}</Value>;
    case 'phone':
      return (
        <View style={[styles.value, styles.person]}>
          <AppText style={styles.text}>{content || '—'}</AppText>
          {!!row.phone && <CallPhoneView phone={row.phone} style={styles.phone} />}
          {!!row.rightContent && <AppText style={styles.right}>{row.rightContent}</AppText>}
        </View>
      );
    case 'userItems':
      return <Value>{data.map(nameOf).filter(Boolean).join(' ')}</Value>;
    case 'multiLineContent':
      return <Value>{(row.contentList ?? []).map(({ name }) => name).join('\n')}</Value>;
    default:
      return <Value strong={row.strong}>{content}</Value>;
  }
};

const pressOf = ({ showType, onClick, data = [] }: InfoRow): (() => void) | undefined => {
  if (showType === 'history') return () => showReadTimes(data);
  return showType === 'info' || showType === 'link' ? onClick : undefined;
};

/** A labelled row of a record. */
export function InspectionInfoRowView({ letters, ...row }: InfoRow & { letters?: number }) {
  if (row.showType === 'none') return null;
  if (row.showType === 'line') return <View style={styles.line} />;
  return (
    <Frame title={row.leftTitle} letters={letters} onPress={pressOf(row)}>
      {contentOf(row)}
    </Frame>
  );
}

/** Height of a row with a single line. */
const HEIGHT = 38;

const text = { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) } as const;

const styles = StyleSheet.create({
  row: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 6,
    paddingHorizontal: space.row,
    paddingVertical: (HEIGHT - lineHeight(font.value)) / 2,
  },
  pressed: { backgroundColor: color.line },
  label: { flexShrink: 0, color: color.textSecond, fontSize: font.value, textAlign: 'right' },
  column: { textAlign: 'left' },
  value: { flex: 1, minWidth: 0, ...text },
  text,
  strong: { fontSize: font.title, lineHeight: lineHeight(font.title), fontWeight: 'bold' },
  link: { textDecorationLine: 'underline' },
  mark: { alignSelf: 'center', width: size.iconSmall, height: size.iconSmall },
  person: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 8 },
  // The button is higher than the line. The negative margins keep it from stretching the row.
  phone: { marginVertical: -6 },
  right: { marginLeft: 'auto', color: color.hint, fontSize: font.note },
  line: { height: 1, marginTop: 12, backgroundColor: color.lineDay },
});
