/*
 * Opens the form for a new progress report from a button, on the page that the menu's
 * configuration names or on a default page.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { CreateBar } from '#/records';
import { menuConfiguration } from '#/records/menuLists/configuration';

interface Props {
  menuId?: Id;
  navigation?: MaybeNavigator;
}

/** The button for a new report, below the list of reports. */
export default function GraphicProgressFormEntryView({ menuId, navigation }: Props) {
  // Looked up on the first render only; later renders keep the page that was found.
  const [formPage] = useState(() =>
    namedPage(String(menuConfiguration(menuId).extData?.formPageType ?? 'PatrolInspectionFormPage')),
  );
  const create = () =>
    storage.pushNext(navigation, formPage, { menuId, formViewType: 'GraphicProgressAddView', title: t('形象进度') });
  return <CreateBar onPress={create} />;
}
