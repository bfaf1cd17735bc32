import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { loadIcon } from '../icons/icons';

interface Props {
  /** A picture or the name of an icon. */
  icon: ImageSourcePropType | string;
  active?: boolean;
  /** Keeps the original colours of the picture. */
  origin?: boolean;
}

/** The icon of a bottom tab. */
export function TabIconImage({ icon, active = false, origin = false }: Props) {
  const source = typeof icon === 'string' ? loadIcon(icon) : icon;
  const size = AppTheme.tvBarBtnIconSize;
  const tint = active ? AppTheme.tvBarBtnIconActiveTintColor : AppTheme.tvBarBtnIconTintColor;
  return (
    <View style={styles.middle}>
      {source && (
        <Image
          source={source}
          style={{ width: size, height: size }}
          tintColor={origin ? undefined : tint}
          resizeMode="contain"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ middle: { width: '100%', alignItems: 'center' } });
