import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { type Attachment, fullName } from '#/preview';
import { PreviewFailedView } from '#/preview/PreviewFailedView';
import { isBimFile } from '#/preview/previewTypes';
import { localIdsIn } from '#/transport/localIds';
import { useHasReachedServer } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { AttachmentPreviewComponent } from './AttachmentPreviewComponent';
import { FileDownloadView } from './FileDownloadView';
import { fetchShown } from './fetchFile';
import { viewerOf } from './previewedFile';

interface Props {
  navigation: Navigator;
  route: { params?: { file?: Attachment } };
}

/** Shows an attachment of a record, or offers to open it in another app if there is no viewer for it. */
export default function AttachmentFilePreviewPage({ navigation, route: { params = {} } }: Props) {
  const { file = {} } = params;
  const { name, objectId = '' } = file;
  const [error, setError] = useState<unknown>();
  const hasReached = useHasReachedServer();
  const fileName = fullName(file);
  // Models and drawings are converted only in their own stores, so attachments of these types have no preview. Files
  // that are not on the server yet, or that need a network, can be opened only in other apps.
  const isStored = hasReached && !localIdsIn(objectId).length;
  const isShown = isStored && viewerOf({ name: fileName }) && !isBimFile(fileName);
  const stored = { fileId: objectId, name: fileName ?? '' };
  let content = <AttachmentPreviewComponent objectId={objectId} fileName={fileName} loadError={setError} />;
  if (error) content = <PreviewFailedView error={error} onRetry={() => setError(undefined)} />;
  else if (!isShown && fileName) content = <FileDownloadView file={stored} />;
  return (
    <View style={styles.page}>
      <PageHeader
        title={name || t('文档预览')}
        column="full"
        right={
          isShown && (
            <BarItems.RightBarItem
              imageSource={loadIcon('icon_download')}
              label={t('下载')}
              onPress={() => fetchShown(navigation, stored)}
            />
          )
        }
        onBack={() => storage.goBack(navigation)}
      />
      {content}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
