import { Image, type ImageSourcePropType, type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { loadIcon } from '../icons';
import { useStoredFile } from './useStoredFile';

interface Props {
  url?: string | null;
  source?: ImageSourcePropType;
  /** Without `url` the picture is looked up by this, and then takes the place of `source`. */
  objectId?: string | null;
  style?: StyleProp<ImageStyle>;
}

/** A small picture of an uploaded file. */
export function ThumbnailImage({ url, source, objectId, style }: Props) {
  const stored = useStoredFile(url ? null : objectId);
  const given = source ?? (url ? { uri: url } : undefined);
  return (
    <Image
      source={stored ? { uri: stored } : (given ?? loadIcon('icon_default_image'))}
      style={[styles.picture, style]}
    />
  );
}

const styles = StyleSheet.create({ picture: { width: 68, height: 68 } });
