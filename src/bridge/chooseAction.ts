import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { RowMenu } from '#/widgets/RowMenu';

export interface Choice<Result> {
  title: string;
  run: () => Promise<Result>;
}

/** Shows actions at the bottom of the window and runs the chosen one. Returns undefined if the user closes them. */
export const chooseAction = async <Result>(choices: Choice<Result>[]): Promise<Result | undefined> => {
  if (!choices.length) return undefined;
  Keyboard.dismiss();
  const titles = [...choices.map(({ title }) => title), t('取消')];
  return new Promise((resolve, reject) => {
    const choose = (key: string) => {
      const chosen = choices[Number(key)];
      if (chosen) chosen.run().then(resolve, reject);
      else resolve(undefined);
    };
    const rows = titles.map((title, index) => ({ key: String(index), title }));
    RowMenu.sheet(rows, choose, undefined, () => resolve(undefined));
  });
};
