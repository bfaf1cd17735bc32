/*
 * Opens one given version without offering others. Normally it shows the version's root folder
 * through `VersionFolder`. If a task names a folder, an effect looks that folder up and replaces
 * this page with it.
 */
import { useEffect, useState } from 'react';
import { DOCTYPE_MODEL, type DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { type DocVersion, getDocsFilesMeta } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import { VersionFolder } from './DocEntryPage';
import { openRoot, storeOfModule } from './stores';

interface Props {
  navigation: Navigator;
  route: {
    params: {
      item: { baseUrl?: string; moduleCode?: string; docType?: DocType; versionItem: DocVersion };
      /** Names the folder of a task that opens this page. */
      taskExt?: { fileId?: Id; from?: string };
    };
  };
}

/** A single version of drawings or models. */
export default function SimpleDocEntryPage({ navigation, route }: Props) {
  const { item, taskExt } = route.params;
  const { versionItem: version } = item;
  // Values in `item` take precedence over the module's settings. State keeps the object the same
  // between renders; a new one each time would restart the effect below.
  const [store] = useState(() => {
    const known = storeOfModule(item.moduleCode);
    return {
      ...known,
      baseUrl: item.baseUrl ?? known.baseUrl,
      docType: item.docType ?? known.docType ?? DOCTYPE_MODEL,
    };
  });
  // A `fileId` from any other origin is ignored, and the root folder stays.
  const fileId = taskExt?.from === 'task' ? taskExt.fileId : undefined;
  useEffect(() => {
    if (!fileId) return;
    const find = async () => {
      const place = await openRoot(store, version);
      const { name, userPrivilege = {} } = await getDocsFilesMeta(
        store.projectId,
        version.versionId,
        fileId,
        store.baseUrl,
      );
      // The order matters: the root supplies the container and store, then the folder's own id,
      // title and rights override the root's. Missing rights become an empty object instead of
      // those of the root.
      const folder = { ...place, fileId, title: name, userPrivilege, isReadOnly: true };
      storage.replaceNext(navigation, 'DocFileListView', folder);
    };
    // After a failure the user gets a message and remains on the root folder.
    find().catch((error) => toastServerMessage(error, t('加载失败')));
  }, [fileId, store, version, navigation]);
  return <VersionFolder {...{ navigation, store, version }} title={version.versionName ?? ''} />;
}
