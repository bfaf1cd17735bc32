/*
 * Shows three pictures from the server as slides of a fixed height, below the margin that the
 * shell passes in.
 */
import { Image, StyleSheet } from 'react-native';
import type { HeaderViewProps } from '#/shell/menu';
import { serverUrl } from '#/transport/request';
import { Slides } from '../Slides';

const pictures = [1, 2, 3].map((id) => ({ id, url: `${serverUrl}/pellov/1.9.1/images/carousel${id}@2x.png` }));

export const PellovDashboardCarouselView = ({ marginTop }: HeaderViewProps) => (
  <Slides
    marginTop={marginTop}
    data={pictures}
    height={145}
    renderItem={({ url }) => <Image source={{ uri: url }} style={styles.picture} resizeMode="cover" />}
  />
);

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } });
