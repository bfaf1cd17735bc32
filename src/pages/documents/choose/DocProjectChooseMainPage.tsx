import { useState } from 'react';
import { toDocType } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { useRecords } from '#/widgets/lists/useRecords';
import { EntryFrame } from '../entry/EntryFrame';
import { openLatest } from '../entry/stores';
import { fileKey } from '../folder/useFolder';
import { acceptedBy, type ChosenFile, type FileFilter } from './choice';
import DocChooseFileListViewPage from './DocChooseFileListViewPage';

interface Item {
  /** Path of the document store, with or without a leading slash. */
  baseUrl?: string;
  type?: string;
  name?: string;
  moduleCode?: string;
  single?: boolean;
  /** Limits the choice to files that the calling page can use. */
  filter?: FileFilter;
  callback?: (files: ChosenFile[]) => void;
}

interface Props {
  navigation: Navigator;
  route: { params?: { item?: Item; title?: string } };
}

/** Lets the user choose documents of the project and passes them to the calling page. */
export default function DocProjectChooseMainPage({ navigation, route }: Props) {
  const { item = {}, title } = route.params ?? {};
  const { baseUrl = 'doc', type, moduleCode, single = true, filter, callback } = item;
  const name = item.name || title || t('项目文档');
  const [choice] = useState(() => ({
    single,
    accepts: acceptedBy(filter),
    onDone: (files: ChosenFile[]) => callback?.(files),
  }));
  const list = useRecords({
    load: async () => [
      await openLatest({
        moduleCode,
        baseUrl: `/${baseUrl.replace(/^\//, '')}`,
        docType: toDocType(type),
        projectId: storage.loadProject(),
      }),
    ],
    query: null,
    keyOf: fileKey,
  });
  const [place] = list.records;
  if (!place) return <EntryFrame {...{ navigation, list }} title={name} />;
  return (
    <DocChooseFileListViewPage navigation={navigation} route={{ params: { place, title: name, choice, deep: 0 } }} />
  );
}
