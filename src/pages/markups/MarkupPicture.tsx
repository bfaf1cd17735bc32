import { StyleSheet } from 'react-native';
import type { Id } from '#/core/ids';
import { color } from '#/core/tokens';
import { getModelMarkupScreenUrl } from '#/services/markups';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { useAddress } from '#/widgets/media/useStoredFile';

interface Props {
  containerId: Id;
  markupId: Id;
}

/** The screenshot that was taken when the place was marked. */
export function MarkupPicture({ containerId, markupId }: Props) {
  const url = useAddress(`${containerId} ${markupId}`, () => getModelMarkupScreenUrl(containerId, markupId), 1);
  return <ThumbnailImage url={url} resizeMode={url ? 'cover' : 'center'} style={styles.picture} />;
}

const styles = StyleSheet.create({
  picture: { width: '100%', height: 170, borderRadius: 4, backgroundColor: color.page },
});
