import { useEffect, useReducer, useState } from 'react';
import type { View } from 'react-native';
import { useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { AppState } from '#/core/state';
import { CreateBar } from '#/records';
import { patrolKind, patrolKinds } from '#/records/menuLists/patrolKinds';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { loadModuleRights } from '#/rights/pageRights';
import {
  hasPatrolInspectionBatchAssignmentAuthority,
  hasPatrolInspectionCreateAuthority,
} from '#/rights/predicates/companyPatrol';
import { listOf, moduleKey } from '#/services/moduleData';
import { useHeaderAction } from '#/widgets/header/headerAction';
import { RowMenu } from '#/widgets/RowMenu';

interface Props {
  menuId?: Id;
  navigation?: MaybeNavigator;
  /** Key of the list that the button belongs to. */
  dataKey?: string;
  /** Names the module if the page was not opened from a menu. */
  pageConfig?: { moduleCode?: string };
  /** Passed on to the form, such as the to-do for which the record is created. */
  item?: object;
}

/** Buttons that create patrol records of the permitted kinds, and assign many records at once. */
export function FormEntryView({ menuId, navigation, dataKey = moduleKey, item, pageConfig }: Props) {
  const [module] = useState(() =>
    menuId === undefined
      ? AuthorityUtil.getModuleInfoByCode(pageConfig?.moduleCode, storage.loadProject())
      : AuthorityUtil.getModuleInfoByMenuId(menuId),
  );
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  // If the rights could not be loaded, they are loaded when the user retries the list.
  useSelector((state: AppState) => listOf(state, dataKey));
  useEffect(() => {
    loadModuleRights(module?.code).then(redraw, (error) => logError('rights of a form', error));
  }, [module]);

  const mayAssign = !!module?.code && hasPatrolInspectionBatchAssignmentAuthority();
  useHeaderAction(mayAssign ? t('批量分派') : undefined, () =>
    storage.pushNext(navigation, 'PatrolInspectionAssignmentPage', { title: t('批量分派') }),
  );

  const kinds = patrolKinds.filter(({ code }) => hasPatrolInspectionCreateAuthority(code));
  if (!kinds.length) return null;

  const create = (inspectionType: string) => {
    const kind = patrolKind(inspectionType);
    if (!kind) return;
    storage.pushNext(navigation, namedPage(String(module?.extData?.formPageType ?? 'PatrolInspectionFormPage')), {
      menuId,
      formViewType: kind.addView,
      title: kind.name,
      inspectionType,
      staged: true,
      ...(item && { item }),
    });
  };
  const rows = [
    ...kinds.map(({ code, name, icon }) => ({ key: code, title: name, icon })),
    { key: '', title: t('关闭'), icon: 'icon_doc_close' },
  ];
  return <CreateBar onPress={(button: View) => RowMenu.popover(button, rows, create)} />;
}
