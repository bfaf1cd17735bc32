import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { Attachment } from '#/pages/common/preview';
import { PreviewComponent } from '#/pages/common/preview/PreviewComponent';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';

interface Props {
  navigation: Navigator;
  route: { params?: { file?: Attachment } };
}

/** Shows a file that hangs on a record. */
export default function AttachmentFilePreviewPage({ navigation, route: { params = {} } }: Props) {
  const { name, objectId, extension } = params.file ?? {};
  const [error, setError] = useState<unknown>();
  const fileName = name?.includes('.') || !extension ? name : `${name ?? ''}.${extension}`;
  return (
    <View style={styles.page}>
      <PageHeader title={name || t('文档预览')} column="full" onBack={() => storage.goBack(navigation)} />
      {error ? (
        <FailedView error={error} onRetry={() => setError(undefined)} />
      ) : (
        <PreviewComponent type="doc" fileId={objectId ?? undefined} fileName={fileName} loadError={setError} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
