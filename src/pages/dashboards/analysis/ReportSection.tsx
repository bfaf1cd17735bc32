/*
 * Provides the frame shared by the sections of the weekly report: a card with a heading, and
 * folding groups inside it. The section doesn't fetch anything itself but draws the state of the
 * list that its caller made with useRecords, and calls children as a function for each record.
 * Callers return a ReportGroupView there, which keeps its own open state.
 */
import { type ReactNode, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space } from '#/core/tokens';
import { CardAction } from '#/records';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { FoldingTitle } from '#/widgets/lists/FoldingTitle';
import type { Records } from '#/widgets/lists/useRecords';
import { LoadingView } from '#/widgets/overlay/LoadingView';

interface SectionProps<T> {
  icon: string;
  title: string;
  list: Records<T>;
  children: (record: T) => ReactNode;
}

/** A section of a weekly report. It loads its own data and is empty while another week or stage is loading. */
export function ReportSection<T>({ icon, title, list, children }: SectionProps<T>) {
  // keyOf comes from the list. The open state of a group lives below the keyed View, so a group
  // stays open through a reload as long as its record stays in the list under the same key.
  const { records, loading, error, retry, keyOf } = list;
  const content = () => {
    // The order of these checks matters. Existing records come first, so they stay visible during
    // a reload and after a failed one; the spinner, the error and the empty text are for a list
    // without records. Loading is checked before the error, so a retry shows the spinner even if
    // the old error is still set.
    if (records.length) return records.map((record) => <View key={keyOf(record)}>{children(record)}</View>);
    if (loading !== undefined) return <LoadingView />;
    if (error) return <FailedView error={error} onRetry={retry} />;
    return <AppText style={styles.empty}>{t('暂无数据')}</AppText>;
  };
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Image source={loadIcon(icon)} style={styles.icon} tintColor={AppTheme.imageTintColor} />
        <AppText role="heading" aria-level={2} style={styles.title}>
          {title}
        </AppText>
      </View>
      {content()}
    </View>
  );
}

interface GroupProps {
  /**
   * Also given to the report button as its record.
   */
  title: string;
  /** Set if the user can report for this group. */
  onReport?: () => void;
  children: ReactNode;
}

/** A part of a section, collapsed at first. */
export function ReportGroupView({ title, onReport, children }: GroupProps) {
  const [isOpen, setOpen] = useState(false);
  // A closed group doesn't mount its children, so thumbnails inside it are first mounted when it
  // is opened. Folding unmounts them again, and any state they hold is lost. The button sits
  // beside the title and not inside it, so it can be used while the group is closed.
  return (
    <View style={styles.group}>
      <View style={styles.row}>
        <View style={styles.fold}>
          <FoldingTitle title={title} open={isOpen} onPress={() => setOpen(!isOpen)} />
        </View>
        {onReport && <CardAction record={title} action={{ text: t('填报'), tone: 'main', onPress: onReport }} />}
      </View>
      {isOpen && children}
    </View>
  );
}

/** The name of a site section, with its contractor. */
export const segmentTitle = ({ name, contractorName }: { name: string; contractorName?: string }) =>
  contractorName ? `${name}(${contractorName})` : name;

/**
 * In fold, flex takes the width left by the button, and minWidth 0 lets a long title shrink
 * instead of pushing the button out of the row.
 */
const styles = StyleSheet.create({
  card: { margin: space.card, marginBottom: 0, borderRadius: radius.card, backgroundColor: color.white },
  head: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.card,
  },
  icon: { width: size.iconSmall, height: size.iconSmall },
  title: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
  empty: { padding: space.row, color: color.hint, fontSize: font.body, textAlign: 'center' },
  group: { borderTopWidth: 1, borderColor: color.line },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: space.card },
  fold: { flex: 1, minWidth: 0 },
});
