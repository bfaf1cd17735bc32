import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { RowMenu } from '#/widgets/RowMenu';

export interface SheetAction {
  title: string;
  run: () => void;
}

/** Shows actions at the bottom of the window, with "取消" below them. */
export const showActions = (actions: SheetAction[]): void => {
  Keyboard.dismiss();
  const rows = [...actions.map(({ title }) => title), t('取消')].map((title, index) => ({ key: String(index), title }));
  RowMenu.sheet(rows, (key) => actions[Number(key)]?.run());
};
