/*
 * Turns the key of a menu action, or of a way to add something, into a menu row with a title and
 * an icon.
 */
import { t } from '#/core/i18n';
import type { MenuRow } from '#/widgets/RowMenu';
import type { Addition, EntryAction } from './rights';

/**
 * The `Record` over both unions makes the compiler demand an entry for each key.
 */
const texts: Record<EntryAction | Addition, [title: string, icon: string]> = {
  download: ['下载', 'icon_download'],
  share: ['分享', 'icon_preview_menu_share'],
  delete: ['删除', 'icon_doc_delete'],
  copyto: ['复制到', 'icon_doc_copy'],
  moveto: ['移动到', 'icon_doc_move'],
  favorite: ['收藏', 'icon_doc_favourite'],
  rename: ['重命名', 'icon_inspection_form_edit'],
  task: ['创建任务', 'icon_doc_task_create'],
  info: ['查看', 'icon_eye'],
  newfolder: ['新建文件夹', 'icon_doc_new_folder'],
  takephoto: ['拍照', 'icon_camera'],
  image: ['图片', 'icon_album'],
  video: ['视频', 'icon_video'],
  all: ['全部文件', 'icon_doc_files'],
};

export const menuRow = (key: EntryAction | Addition): MenuRow => {
  const [title, icon] = texts[key];
  // Translated on each call, not when the module loads, so new rows follow the current language.
  return { key, title: t(title), icon };
};
