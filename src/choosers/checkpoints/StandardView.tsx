/*
 * Shows the facts and the standard's default values as labelled rows, followed by the guide for
 * the check. Long values are cut to a few lines, and one button opens or folds all rows together.
 * The edition setting decides whether the standard's values appear at all; the facts and the guide
 * do not depend on it.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { findFlawLevel, PSK_STD_DATA } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { withColon } from '#/core/punctuation';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import type { Standard } from '#/services/quality/api';
import { AppText } from '#/widgets/AppText';

const FOLDED_LINES = 3;
/**
 * Counted in characters, including the line breaks between phrases.
 */
const FOLDED_LENGTH = 30;

/**
 * Puts each phrase on its own line and estimates whether the result needs folding, without
 * measuring the layout.
 */
const wrap = (text?: string | null) => {
  const phrases = PSK_STD_DATA.splitData(text);
  const joined = phrases.join('\n');
  // Either limit is enough. Phrases of 12, 12 and 5 characters make 31 with the two breaks, so
  // they count as long on three lines; four phrases of two characters make only 11, but exceed the
  // line limit.
  return { text: joined, isLong: joined.length > FOLDED_LENGTH || phrases.length > FOLDED_LINES };
};

interface Props {
  standard?: Standard;
  /** Facts that are always shown, even without a value. */
  facts?: readonly (readonly [label: string, value?: string])[];
  /** Also shows the fields that the standard leaves empty. */
  showsAll?: boolean;
  /** The tenant's levels, if they differ from those for quality. */
  levels?: Parameters<typeof findFlawLevel>[2];
  /** Instructions for the check. */
  guide?: string | null;
}

/**
 * An absent standard becomes an empty object, so its fields can be read and count as empty.
 */
export function StandardView({ standard = {}, facts = [], showsAll = false, levels, guide }: Props) {
  const [isOpen, setOpen] = useState(false);
  const { flawLevel, lastRectificationDate } = standard;
  const description = wrap(standard.description);
  const demand = wrap(standard.rectificationDescription);
  // Each value is brought to its display form before the filter. A missing level stays as it is,
  // so the filter can drop it; with `showsAll`, its row remains and shows a dash.
  const defaults = [
    [t('现场描述'), description.text],
    [t('隐患程度'), flawLevel && findFlawLevel(flawLevel, flawLevel, levels)],
    [t('整改日期'), lastRectificationDate],
    [t('整改要求'), demand.text],
  ].filter(([, value]) => showsAll || (value !== undefined && value !== null && value !== ''));
  // Facts come first and bypass the filter. Labels are the row keys, so a fact must not repeat a
  // default label.
  const rows = [...facts, ...(EditionConfig.useStandardDefaultSetting() ? defaults : [])];
  // Without rows, the section and the band below it disappear, and the guide stands alone.
  const hasBasics = rows.length > 0;

  return (
    <ScrollView style={styles.view} contentContainerStyle={inColumn.form}>
      {hasBasics && (
        <View style={styles.section}>
          <AppText role="heading" style={styles.heading}>
            {t('基本信息')}
          </AppText>
          {rows.map(([label, value]) => (
            <View key={label} style={styles.row}>
              <AppText style={styles.label}>{withColon(String(label))}</AppText>
              <AppText numberOfLines={isOpen ? undefined : FOLDED_LINES} style={styles.value}>
                {value || '—'}
              </AppText>
            </View>
          ))}
          {(description.isLong || demand.isLong) && (
            <Pressable role="button" aria-expanded={isOpen} style={styles.more} onPress={() => setOpen(!isOpen)}>
              <AppText style={{ color: AppTheme.primaryColor }}>{isOpen ? t('收起') : t('展开')}</AppText>
            </Pressable>
          )}
        </View>
      )}
      {hasBasics && <View style={styles.band} />}
      <View style={styles.section}>
        <AppText role="heading" style={styles.heading}>
          {t('检查指引')}
        </AppText>
        <AppText selectable style={styles.value}>
          {guide || '—'}
        </AppText>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, backgroundColor: color.white },
  section: { paddingHorizontal: space.row, paddingVertical: 12, gap: 8 },
  heading: { fontSize: font.value, fontWeight: 'bold' },
  row: { flexDirection: 'row' },
  label: { color: color.textSecond, fontSize: font.body },
  value: { flex: 1, fontSize: font.body },
  more: { minHeight: size.target, alignSelf: 'flex-start', minWidth: size.target, justifyContent: 'center' },
  band: { height: 10, backgroundColor: color.page },
});
