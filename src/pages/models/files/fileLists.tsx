/*
 * Offers the file browser in the forms that other pages need: as a view with folders, as a view
 * without them, and as a full page with status bar and header. All of them pass their parameters
 * on to FileBrowser, which does the loading, searching and opening.
 */
import { StatusBar, StyleSheet, View } from 'react-native';
import { DOCTYPE_MODEL, type DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { FileListParams } from '#/preview/places';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FileBrowser } from './FileBrowser';

/**
 * Every type other than a model gets the title for drawings.
 */
export const fileListTitle = (docType: DocType): string => (docType === DOCTYPE_MODEL ? t('模型文件') : t('图纸文件'));

type ViewProps = FileListParams & { navigation: MaybeNavigator };

/** The files in their folders, for use within another page. */
export const FileFolderBrowserView = (props: ViewProps) => <FileBrowser {...props} withFolders />;

/** The same without folders. */
export const RelevantFileListView = (props: ViewProps) => <FileBrowser {...props} />;

interface PageProps {
  navigation: Navigator;
  route: { params: FileListParams & { title?: string } };
}

/** The page on which the user chooses a file, to choose a place on it. */
export function RelevantFileListPage({ navigation, route: { params } }: PageProps) {
  // The default title applies only if none was given. It is split off because FileBrowser has no
  // use for it.
  const { title = fileListTitle(params.docType), ...list } = params;
  // Folders are not requested here, so the browser shows files only.
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={title} column="full" onBack={() => storage.goBack(navigation)} />
      <FileBrowser {...list} navigation={navigation} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
