/*
 * Draws one card with two separate buttons: the name calls onTitle, and the rate folds the figures
 * below it out or in. The caller supplies all numbers, and the card itself keeps only whether it
 * is open. It serves departments as well as single roles, which differ in whether an upstream
 * number is given.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { roundFigure } from '#/core/constants';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space } from '#/core/tokens';
import type { DeptFigures } from '#/services/dashboards/internalPlans';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /**
   * Without a title the card shows a default text. The default replaces undefined only, not null.
   */
  title?: string;
  /** In percent. */
  rate?: number;
  /**
   * Only these three counts are required, so the figures of a role can be passed as well as those
   * of a department. A missing count is shown as 0.
   */
  figures: Pick<DeptFigures, 'taskNumber' | 'finishedNumber' | 'delayFinishedNumber'>;
  /** The number of delays that another department has caused. Teams don't have this figure. */
  upstream?: number;
  /** Opens the nodes behind the figures. */
  onTitle: () => void;
}

/** How well a department or person meets deadlines. The card can be expanded to show the figures. */
export function CompletionCardView({ title = t('运营'), rate = 0, figures, upstream, onTitle }: Props) {
  // Every card starts closed and opens independently of the others in the list.
  const [isOpen, setOpen] = useState(false);
  // The check is for undefined and not for a falsy value, since 0 is a real result. With upstream
  // 0 the card has a third line showing 0; without upstream it has just two lines. The labels are
  // also the React keys of the lines, so they must differ from each other.
  const lines = [
    [t('按时完成数'), figures.finishedNumber],
    [t('逾期完成数'), figures.delayFinishedNumber],
    ...(upstream === undefined ? [] : [[t('上游影响滞后'), upstream]]),
  ];
  // The two buttons lie side by side, not inside each other, so a tap on the rate doesn't open the
  // nodes. The spoken label of the rate includes the title, because otherwise the buttons of
  // different cards would sound alike. The figures are rendered only while the card is open.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Pressable role="button" style={({ pressed }) => [styles.name, pressed && styles.pressed]} onPress={onTitle}>
          <AppText numberOfLines={2} style={[styles.title, { color: AppTheme.primaryColor }]}>
            {title}
          </AppText>
        </Pressable>
        <Pressable
          role="button"
          aria-expanded={isOpen}
          aria-label={`${title} ${t('完成率')} ${roundFigure(rate)}%`}
          style={({ pressed }) => [styles.rate, pressed && styles.pressed]}
          onPress={() => setOpen(!isOpen)}
        >
          <AppText style={styles.label}>{`${t('完成率')} ${roundFigure(rate)}%`}</AppText>
          <Image
            source={loadIcon(isOpen ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down')}
            style={styles.arrow}
            tintColor={color.hint}
          />
        </Pressable>
      </View>
      {isOpen && (
        <View style={styles.figures}>
          <View style={styles.total}>
            <AppText style={styles.label}>{t('计划节点数')}</AppText>
            <AppText style={styles.number}>{figures.taskNumber ?? 0}</AppText>
          </View>
          <View style={styles.lines}>
            {lines.map(([label, count]) => (
              <AppText key={label} style={styles.label}>
                {`${label} `}
                <AppText style={styles.count}>{count ?? 0}</AppText>
              </AppText>
            ))}
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * The name can grow and shrink, so a long title wraps to at most two lines beside the rate. The
 * total and the lines each have flex 1 and share the width of the open part equally.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.card, marginBottom: 10, borderRadius: radius.card, backgroundColor: color.white },
  head: { minHeight: size.choiceRow, flexDirection: 'row' },
  pressed: { opacity: 0.6 },
  name: { flexGrow: 1, flexShrink: 1, justifyContent: 'center', paddingLeft: space.card, paddingVertical: 8 },
  title: { fontSize: font.value, fontWeight: 'bold' },
  rate: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: space.card },
  label: { color: color.textSecond, fontSize: font.body },
  arrow: { width: 16, height: 16 },
  figures: {
    flexDirection: 'row',
    marginHorizontal: space.card,
    paddingVertical: space.card,
    borderTopWidth: 1,
    borderColor: color.line,
  },
  total: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4 },
  number: { color: color.text, fontSize: 28, fontWeight: 'bold' },
  lines: { flex: 1, justifyContent: 'center', gap: 6 },
  count: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
});
