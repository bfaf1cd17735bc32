import { useState } from 'react';
import {
  Image,
  type ImageResizeMode,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
} from 'react-native';
import { useReconnects } from '../../platform/useReconnects';
import { loadIcon } from '../icons/icons';
import { type StoredKind, useStoredFile } from './useStoredFile';

interface Props {
  url?: string | null;
  source?: ImageSourcePropType;
  /** Used to find the picture if there is no `url`, or if it does not work. The result replaces `source`. */
  objectId?: string | null;
  kind?: StoredKind;
  resizeMode?: ImageResizeMode;
  style?: StyleProp<ImageStyle>;
}

/** A thumbnail of an uploaded file, or a default picture if there is none. */
export function ThumbnailImage({ url, source, objectId, kind = 'picture', resizeMode, style }: Props) {
  const [broken, setBroken] = useState<string[]>([]);
  const reconnects = useReconnects();
  const attemptAt = (address?: string | null) => `${reconnects} ${address}`;
  // The address that a form has stored may have expired.
  const isLost = !url || broken.includes(attemptAt(url));
  const stored = useStoredFile(isLost ? objectId : null, kind);
  const address = stored ?? url;
  const shown = stored || !source ? address && { uri: address } : source;
  const attempt = attemptAt(address);
  return (
    <Image
      source={shown && !broken.includes(attempt) ? shown : loadIcon('icon_default_image')}
      resizeMode={resizeMode}
      style={[styles.picture, style]}
      onError={() => setBroken([...broken, attempt])}
    />
  );
}

const styles = StyleSheet.create({ picture: { width: 68, height: 68 } });
