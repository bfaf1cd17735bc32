import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /** In place of the theme's own. */
  source?: ImageSourcePropType;
}

/** The picture behind the head of a home page. It fades towards its foot, where texts need the ground behind it. */
export const HeaderPicture = ({ source }: Props) => (
  <Image
    source={source ?? loadIcon(AppTheme.themeConfig.navStyle?.navBgImage, loadIcon('blue_icon_main_top_bg'))}
    style={styles.picture}
  />
);

/** The picture at the foot of a band; on wide windows it stays at the right. */
export const Skyline = ({ source }: { source?: ImageSourcePropType }) => (
  <Image source={source} style={styles.skyline} resizeMode="cover" />
);

const styles = StyleSheet.create({
  picture: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: '100%',
    height: 'auto',
    aspectRatio: 750 / 480,
    opacity: 0.6,
  },
  skyline: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: '100%',
    maxWidth: 400,
    height: 'auto',
    aspectRatio: 750 / 328,
  },
});
