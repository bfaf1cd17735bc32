import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  /** Replaces the theme's picture. */
  source?: ImageSourcePropType;
}

/** The picture behind the top of a home page. It fades at the bottom, where texts need a plain background. */
export const HeaderPicture = ({ source }: Props) => (
  <Image
    source={source ?? loadIcon(AppTheme.themeConfig.navStyle?.navBgImage, loadIcon('blue_icon_main_top_bg'))}
    style={styles.picture}
  />
);

/** The picture at the bottom of a band. On wide windows it stays at the right. */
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
