/*
 * Renders a full header with two more headers inside `BelowHeader`, and checks which parts of the
 * inner ones remain. The insets are given directly because the full header reads them and needs a
 * provider.
 */
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { BarItems } from './BarItems';
import { BelowHeader } from './headerContexts';
import { PageHeader } from './PageHeader';

test('a page in a tab adds its buttons below the existing header, but no title that is only a text', async () => {
  const search = <BarItems.RightBarItem text="搜索" onPress={jest.fn()} />;
  const versions = <BarItems.RightBarItem text="V2.0" onPress={jest.fn()} />;
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <PageHeader title="资料汇总" onBack={jest.fn()} />
      <BelowHeader value>
        <PageHeader title="巡视" right={search} onBack={jest.fn()} />
        <PageHeader title={versions} onBack={jest.fn()} />
      </BelowHeader>
    </SafeAreaInsetsContext>,
  );
  // The text title "巡视" is dropped, while the title given as an element stays as a button.
  expect(screen.getAllByRole('heading').map(({ props }) => props.children)).toEqual(['资料汇总']);
  // Headers below another one ignore `onBack`, so only the outer header adds a back button.
  expect(screen.getAllByRole('button', { name: '返回' })).toHaveLength(1);
  for (const name of ['搜索', 'V2.0']) expect(screen.getByRole('button', { name })).toBeTruthy();
});
