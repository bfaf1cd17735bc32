import { Image, type ImageSourcePropType, type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { loadIcon } from '../icons';
import { type StoredKind, useStoredFile } from './useStoredFile';

interface Props {
  url?: string | null;
  source?: ImageSourcePropType;
  /** Without `url` the picture is looked up by this, and then takes the place of `source`. */
  objectId?: string | null;
  kind?: StoredKind;
  style?: StyleProp<ImageStyle>;
}

/** The server needs a while to find a frame of a fresh video. */
const attempts = { picture: 4, videoFrame: 11, playable: 1 };

/** A small picture of an uploaded file. */
export function ThumbnailImage({ url, source, objectId, kind = 'picture', style }: Props) {
  const stored = useStoredFile(url ? null : objectId, kind, attempts[kind]);
  const given = source ?? (url ? { uri: url } : undefined);
  return (
    <Image
      source={stored ? { uri: stored } : (given ?? loadIcon('icon_default_image'))}
      style={[styles.picture, style]}
    />
  );
}

const styles = StyleSheet.create({ picture: { width: 68, height: 68 } });
