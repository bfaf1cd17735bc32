/*
 * Draws a button whose menu lists the patrol kinds that the user may create, and pushes the form
 * page for the one picked. Where the menu entry leads to a module, an effect waits for the
 * project's rights, then draws again and offers batch assignment in the page's header. Without a
 * permitted kind nothing is drawn.
 */
import { useEffect, useState } from 'react';
import type { View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import {
  hasPatrolInspectionBatchAssignmentAuthority,
  hasPatrolInspectionCreateAuthority,
} from '#/rights/predicates/companyPatrol';
import { BarItems } from '#/widgets/header/BarItems';
import { RowMenu } from '#/widgets/RowMenu';
import { CreateButton } from './CreateButton';
import { patrolKind, patrolKinds } from './patrolKinds';

/** The page on which the button stands may take an item for its header. */
type HeaderNavigation = MaybeNavigator & { setOptions?: (options: { headerRight: () => React.ReactNode }) => void };

interface Props {
  menuId?: Id;
  navigation?: HeaderNavigation | null;
  /** Handed on to the form, such as the to-do for which a record is made. */
  item?: object;
}

const openAssignment = (navigation: MaybeNavigator) =>
  storage.pushNext(navigation, 'PatrolInspectionAssignmentPage', { title: t('批量分派') });

const showBatchAssignment = (navigation?: HeaderNavigation | null) =>
  navigation?.setOptions?.({
    // The right is asked when the header draws the item, not when the option is set.
    headerRight: () =>
      hasPatrolInspectionBatchAssignmentAuthority() ? (
        <BarItems.RightBarItem text={t('批量分派')} onPress={() => openAssignment(navigation)} />
      ) : null,
  });

/** Creates patrol records of the kinds that the user may create. */
export function FormEntryView({ menuId, navigation, item }: Props) {
  // Looked up on the first drawing only, so `module` keeps its identity and doesn't set off the
  // effect again.
  const [module] = useState(() => (menuId === undefined ? undefined : AuthorityUtil.getModuleInfoByMenuId(menuId)));
  // The value isn't read; setting it forces a new drawing, in which the create rights are asked
  // again.
  const [, setHasRights] = useState(false);

  useEffect(() => {
    if (!module?.code) return;
    const projectId = storage.loadProject();
    const known = AuthorityUtil.getModuleInfoByCode(module.code, projectId);
    // Rights are requested only for a module known in the project and not yet loaded. Otherwise
    // this is undefined, and the promise below resolves without a request.
    const rights = known?.code && !known.loaded ? AuthorityUtil.getModuleAuthTargets(projectId, known.code) : undefined;
    // If the request fails, the error is logged and the header gets no item; the kinds stay as
    // first drawn.
    Promise.resolve(rights).then(
      () => {
        setHasRights(true);
        showBatchAssignment(navigation);
      },
      (error) => logError('rights of a form', error),
    );
  }, [module, navigation]);

  const kinds = patrolKinds.filter(({ code }) => hasPatrolInspectionCreateAuthority(code));
  if (!kinds.length) return null;

  const create = (inspectionType: string) => {
    const kind = patrolKind(inspectionType);
    // A key without a patrol kind opens nothing.
    if (!kind) return;
    // The module may name its own form page; without a module or such a name the standard one
    // opens.
    storage.pushNext(navigation, String(module?.extData?.formPageType ?? 'PatrolInspectionFormPage'), {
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
  return <CreateButton onPress={(button: View) => RowMenu.popover(button, rows, create)} />;
}
