/*
 * Shows editable photo and video fields next to read-only views of stored media. The two state
 * lists are the link: each field replaces its list through onChange, and the status line below it
 * is computed from that list in the same render. New videos also appear in the first read-only
 * view, while new photos do not, as both views take their photos from a constant.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { color, space } from '#/core/tokens';
import { type MediaFile, uploadProblem } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import { SimpleVideoRecordView } from '#/media/video/VideoRecordView';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';

const demoPhotos = ['ob-1', 'ob-2', 'ob-3'].map((objectId) => ({ objectId }));

/** The photo and video fields without a form around them. Only available in a client for tests. */
export default function MediaTrialPage() {
  // Starts with one photo that has an object id, so the field also shows a stored photo before
  // anything is added.
  const [photos, setPhotos] = useState<MediaFile[]>([{ objectId: 'ob-1' }]);
  const [videos, setVideos] = useState<MediaFile[]>([]);
  // A text from uploadProblem replaces the count in a status line. Photos are its first argument
  // and videos its second, hence the empty array in the call for videos.
  return (
    <View style={styles.page}>
      <PageHeader title="照片和视频" onBack={() => storage.goBack(null)} />
      <ScrollView contentContainerStyle={styles.list}>
        <ImageChooserView files={photos} onChange={setPhotos} maxSelectedCount={4} needUpload needLoading={false} />
        <AppText role="status">{uploadProblem(photos) ?? `已上传照片 ${photos.length}`}</AppText>
        <SimpleVideoRecordView videos={videos} onChange={setVideos} style={styles.video} />
        <AppText role="status">{uploadProblem([], videos) ?? `已上传视频 ${videos.length}`}</AppText>
        <SimpleNetImagesView files={demoPhotos.slice(1)} videos={videos} />
        <SimpleNetImagesView files={demoPhotos.slice(0, 1)} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  list: { padding: space.settings, gap: 12 },
  video: { paddingLeft: 0 },
});
