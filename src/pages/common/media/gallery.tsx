/*
 * Offers the media fields and the views of stored photos as gallery sections with sample data.
 * Each field section keeps its files in its own state, and the status line below follows them: it
 * shows what uploadProblem reports, or else the number of files.
 */
import { useState } from 'react';
import { AppText } from '#/widgets/AppText';
import type { GallerySection } from '#/widgets/gallery/section';
import { ImageChooserView } from './ImageChooserView';
import { type MediaFile, uploadProblem } from './mediaFile';
import { SimpleNetImagesView } from './NetImagesView';
import { SimpleVideoRecordView } from './VideoRecordView';

function PhotoField() {
  // One of three allowed files is there from the start, which leaves room for two more.
  const [files, setFiles] = useState<MediaFile[]>([{ objectId: 'ob-1' }]);
  return (
    <>
      <ImageChooserView files={files} onChange={setFiles} maxSelectedCount={3} needUpload needLoading={false} />
      <AppText role="status">{uploadProblem(files) ?? `${files.length} 张照片已上传`}</AppText>
    </>
  );
}

function VideoField() {
  const [videos, setVideos] = useState<MediaFile[]>([]);
  return (
    <>
      <SimpleVideoRecordView videos={videos} onChange={setVideos} />
      <AppText role="status">{uploadProblem([], videos) ?? `${videos.length} 个视频已上传`}</AppText>
    </>
  );
}

/**
 * Shared by the last two sections: one takes the first entry, the other all three.
 */
const stored = ['ob-1', 'ob-2', 'ob-3'].map((objectId) => ({ objectId }));

export const mediaFieldSections: GallerySection[] = [
  { title: '照片字段', Content: PhotoField },
  { title: '视频字段', Content: VideoField },
  { title: '单张照片', Content: () => <SimpleNetImagesView files={stored.slice(0, 1)} /> },
  { title: '多张照片', Content: () => <SimpleNetImagesView files={stored} /> },
];
