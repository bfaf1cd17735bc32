import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isPDFAddress } from '#/core/fileTypes';
import { isOwnServer, receivesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, space } from '#/core/tokens';
import { storePathOf } from '#/offline/fileTasks/store/LocalStaticServer';
import { platformName } from '#/platform/client';
import { openUrl } from '#/platform/shell';
import { leavePage } from '#/platform/window/leavePage';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { ForeignHostBar } from '#/widgets/header/ForeignHostBar';
import { PageHeader } from '#/widgets/header/PageHeader';
import { PreviewComponent } from './PreviewComponent';
import { PreviewFailedView } from './PreviewFailedView';

interface Props {
  navigation: Navigator;
  route: { params?: { previewUrl?: string; filename?: string; noHeader?: boolean } };
}

/** Shows the address that a web module has opened, or with which the client was started. */
export default function PreviewPage({ navigation, route: { params = {} } }: Props) {
  const insets = useSafeAreaInsets();
  const [error, setError] = useState<unknown>();
  const address = String(params.previewUrl ?? storage.preview ?? '');
  const title = params.filename || storage.filename || t('预览');
  const hasHeader = !(params.noHeader ?? storage.noHeader) || !receivesLogin(address);
  // If the client was started for this address, it has no previous page, but the browser may have one.
  const goBack = () => (params.previewUrl ? storage.pop(navigation, 1) : leavePage());
  // Browsers and Android show no PDF files of other hosts in the page, so offer to open them in a browser window. Such a
  // window cannot load the files of this device.
  const needsWindow = platformName !== 'ios' && !isOwnServer(address) && !storePathOf(address) && isPDFAddress(address);
  const openOutside = () => openUrl(address).catch((reason: unknown) => logError('openUrl', reason));
  return (
    <View style={[styles.page, !hasHeader && { paddingTop: insets.top }]}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      {hasHeader && <PageHeader title={title} column="full" onBack={goBack} />}
      <ForeignHostBar address={address} />
      {error ? (
        <PreviewFailedView error={error} onRetry={() => setError(undefined)} />
      ) : needsWindow ? (
        <ActionButton text={t('打开文件')} isDisabled={() => false} style={styles.open} onPress={openOutside} />
      ) : (
        <PreviewComponent type="custom_url" source={{ uri: address }} fileName={title} loadError={setError} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  open: { alignSelf: 'center', width: 200, marginTop: space.target },
});
