import { Image, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, column, size, space } from '#/core/tokens';
import { Badge } from '../Badge';
import { loadIcon } from '../icons/icons';
import { SearchField } from './SearchField';

interface Props {
  words: string;
  placeholder?: string;
  onWords: (words: string) => void;
  /** Number of chosen filters. */
  chosen: number;
  onFilter: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A search field above a list, with a button that opens the filter. */
export const SearchAndFilter = ({ words, placeholder, onWords, chosen, onFilter, style }: Props) => (
  <View style={[styles.head, style]}>
    <SearchField value={words} placeholder={placeholder} style={styles.search} onChangeText={onWords} />
    <Pressable role="button" aria-label={t('筛选')} style={styles.filter} onPress={onFilter}>
      <Image source={loadIcon('icon_navigation_filter')} style={styles.icon} tintColor={AppTheme.primaryColor} />
      <Badge count={chosen} style={styles.badge} />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.card,
    paddingVertical: 8,
    backgroundColor: color.white,
  },
  search: { flex: 1, maxWidth: column.form },
  filter: { width: 52, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 22, height: 22 },
  badge: { position: 'absolute', top: 0, right: 4 },
});
