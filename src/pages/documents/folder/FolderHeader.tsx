/*
 * Chooses the title and buttons by the mode of the page. Selecting files comes first, then
 * choosing a target, then read-only, and the full menu is what remains. The header keeps no state:
 * the screen passes in the selection and the folder, and the menu is put together only when its
 * button is pressed, from the list and rights of that moment.
 */
import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { RowMenu } from '#/widgets/RowMenu';
import { doNewFolder } from '../actions/names';
import type { ListContext, Relocation } from '../place';
import { actionsFor, additionsIn } from '../rights';
import { relocationTitle } from './chooseTarget';
import { folderMenu } from './folderMenu';
import type { useFolder } from './useFolder';

interface Props {
  context: ListContext;
  folder: ReturnType<typeof useFolder>;
  titleView?: ReactNode;
  isReadOnly?: boolean;
  isFull?: boolean;
  relocation?: Relocation;
  /**
   * Its presence alone switches the header to selecting, even with a count of 0.
   */
  selection?: { count: number; selectAll: () => void; end: () => void };
  startSelection: () => void;
}

/** The header of a folder: its name and menus, or the buttons for selecting files or choosing a target folder. */
export function FolderHeader({ context, folder, titleView, isFull, isReadOnly, ...mode }: Props) {
  const { relocation, selection, startSelection } = mode;
  const { navigation, page, place, title } = context;
  const text = (label: string, onPress: () => void) => <BarItems.RightBarItem text={label} onPress={onPress} />;

  // This is false if a new folder can't be added here, and React renders nothing for false. The
  // button is used only while choosing a target.
  const newFolder = additionsIn(page, place).includes('newfolder') && (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_doc_new_folder')}
      label={t('新建文件夹')}
      onPress={() => doNewFolder(place.containerId, place.fileId)}
    />
  );
  const showMenu = (pressed: Parameters<typeof RowMenu.popover>[0]) => {
    // One file with an action is enough. The whole folder counts here, not only what a search
    // shows.
    const canSelect = folder.list.records.some((file) => actionsFor(page, place, file).length);
    const selecting = canSelect ? startSelection : undefined;
    // The spread supplies the order and the function that changes it.
    const entries = folderMenu({ navigation, page, place, ...folder, startSelection: selecting });
    RowMenu.popover(pressed, entries, (key) => entries.find((entry) => entry.key === key)?.run());
  };
  const menu = (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_doc_more_white')}
      label={t('更多')}
      onPress={(_navigation, _event, pressed) => pressed && showMenu(pressed)}
    />
  );

  let parts: { title: ReactNode; left?: ReactNode; right?: ReactNode };
  if (selection) {
    const { count, selectAll, end } = selection;
    // A count of 0 is falsy, so the title then asks the user to select files instead of showing
    // the number.
    const counted = count ? t('选中{{count}}项', { count }) : t('请选择文件');
    parts = {
      title: <BarItems.TitleBarItem text={counted} />,
      left: text(t('全选'), selectAll),
      right: text(t('取消'), end),
    };
  } else if (relocation) parts = { title: relocationTitle(relocation.action), right: newFolder };
  else if (isReadOnly) parts = { title: titleView ?? title };
  else parts = { title: titleView ?? title, right: menu };
  return (
    <PageHeader {...parts} column={isFull ? 'full' : undefined} onBack={() => storage.goBack(navigation as never)} />
  );
}
