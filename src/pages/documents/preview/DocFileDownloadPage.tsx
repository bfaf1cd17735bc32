import type { Navigator } from '#/core/session';
import type { FileOption } from '#/preview';
import { Page } from '#/widgets/Page';
import { FileDownloadView } from './FileDownloadView';

interface Props {
  navigation: Navigator;
  route: { params: { file: FileOption } };
}

/** Downloads a file for another app. The page with its preview stays open below. */
export default function DocFileDownloadPage({ navigation, route: { params } }: Props) {
  const { file } = params;
  return (
    <Page navigation={navigation} title={file.name}>
      <FileDownloadView file={file} isShown />
    </Page>
  );
}
