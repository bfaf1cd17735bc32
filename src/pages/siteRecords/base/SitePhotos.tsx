import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { space } from '#/core/tokens';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import type { StoredMedia } from '#/media/previewImages';
import { InfoHeading } from '#/records';

/** The photos of a record, if it has any. */
export const SitePhotos = ({ files = [] }: { files?: readonly StoredMedia[] }) =>
  files.length > 0 && (
    <>
      <InfoHeading text={t('现场照片')} />
      <SimpleNetImagesView files={files} style={styles.photos} />
    </>
  );

const styles = StyleSheet.create({ photos: { paddingHorizontal: space.row } });
