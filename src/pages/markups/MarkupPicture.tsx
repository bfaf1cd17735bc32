import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { color } from '#/core/tokens';
import { getModelMarkupScreenUrl } from '#/services/markups';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

interface Props {
  containerId: Id;
  markupId: Id;
}

/** What the author saw when he marked the place. */
export function MarkupPicture({ containerId, markupId }: Props) {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    let isWanted = true;
    getModelMarkupScreenUrl(containerId, markupId).then(
      (found) => isWanted && setUrl(found),
      (error: unknown) => logError('picture of a markup', error),
    );
    return () => {
      isWanted = false;
    };
  }, [containerId, markupId]);
  return <ThumbnailImage url={url} resizeMode={url ? 'cover' : 'center'} style={styles.picture} />;
}

const styles = StyleSheet.create({
  picture: { width: '100%', height: 170, borderRadius: 4, backgroundColor: color.page },
});
