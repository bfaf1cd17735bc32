/*
 * Puts a search field and a cancel button on a bar in the primary colour. Everything except
 * `onCancel` goes on to the field, so the caller keeps the text and handles its changes.
 */
import type { ComponentProps } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { SearchField } from './SearchField';

/** The header of a search page, with the search field and a cancel button. */
export function SearchHeader({ onCancel, ...field }: ComponentProps<typeof SearchField> & { onCancel: () => void }) {
  // The colour reaches under the status bar, while the padding keeps the controls clear of it and
  // of cutouts at the sides. The bottom inset has no part at the top of a page.
  const { top, left, right } = useSafeAreaInsets();
  return (
    <View style={{ paddingTop: top, paddingLeft: left, paddingRight: right, backgroundColor: AppTheme.primaryColor }}>
      <StatusBar barStyle="light-content" />
      <View style={styles.bar}>
        <SearchField {...field} style={styles.field} />
        <Pressable role="button" style={styles.cancel} onPress={onCancel}>
          <AppText style={styles.cancelText}>{t('取消')}</AppText>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * `field` takes the width that the cancel button leaves.
 */
const styles = StyleSheet.create({
  bar: { minHeight: size.header, flexDirection: 'row', alignItems: 'center', paddingLeft: 15 },
  field: { flex: 1, backgroundColor: color.white },
  cancel: {
    minWidth: 60,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
  },
  cancelText: { color: color.white, fontSize: font.value },
});
