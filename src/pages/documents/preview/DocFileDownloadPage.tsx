import type { Navigator } from '#/core/session';
import type { FileOption } from '#/preview';
import { Page } from '#/widgets/Page';
import { FileDownloadView } from './FileDownloadView';

interface Props {
  navigation: Navigator;
  route: { params: { file: FileOption } };
}

/** Fetches a file for another app, over the page that goes on showing it. */
export default function DocFileDownloadPage({ navigation, route: { params } }: Props) {
  const { file } = params;
  return (
    <Page navigation={navigation} title={file.name}>
      <FileDownloadView file={file} isShown />
    </Page>
  );
}
