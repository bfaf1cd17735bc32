import { Image, Pressable, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';

interface Props<T> {
  dataList: readonly T[];
  getText: (item: T) => string;
  /** Removes an item. Without it, the tags are only shown. */
  onDelete?: (item: T) => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Text while there are no tags. With it, the tags are in one line, the newest first, and the line is always there.
   * Otherwise, the rows below would move while the user taps them.
   */
  emptyText?: string;
}

/** Maximum number of tags. The others are only counted. */
const MOST = 40;

/** Tags for the chosen items. A tap removes a tag. */
export function DeletableTagsView<T>({ dataList, getText, onDelete, style, emptyText }: Props<T>) {
  const isLine = emptyText !== undefined;
  if (!dataList.length && !isLine) return null;
  const tint = AppTheme.labelTextActionColor;
  const shown = isLine ? dataList.slice(-MOST).reverse() : dataList.slice(0, MOST);
  return (
    <ScrollView
      horizontal={isLine}
      showsHorizontalScrollIndicator={false}
      style={[styles.strip, style]}
      keyboardShouldPersistTaps="handled"
    >
      <View style={[styles.tags, isLine && styles.line]}>
        {!dataList.length && <AppText style={styles.more}>{emptyText}</AppText>}
        {shown.map((item, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: tags have no state
            key={index}
            role={onDelete && 'button'}
            aria-label={onDelete && `${t('删除')} ${getText(item)}`}
            disabled={!onDelete}
            style={[styles.tag, { backgroundColor: AppTheme.fourthColor }]}
            onPress={() => onDelete?.(item)}
          >
            <AppText numberOfLines={1} style={[styles.text, { color: tint }]}>
              {getText(item)}
            </AppText>
            {onDelete && <Image source={loadIcon('icon_doc_close')} style={styles.cross} tintColor={tint} />}
          </Pressable>
        ))}
        {dataList.length > MOST && (
          <AppText style={styles.more}>{t('共{{count}}项', { count: dataList.length })}</AppText>
        )}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, flexShrink: 0, maxHeight: 120 },
  tags: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  line: { flexWrap: 'nowrap', minHeight: size.target + 16 },
  tag: {
    maxWidth: '100%',
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: size.target / 2,
  },
  text: { flexShrink: 1, fontSize: font.body },
  cross: { width: 12, height: 12 },
  more: { color: color.hint },
});
