import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { NumberStepper } from './NumberStepper';

function Stepper() {
  const [value, setValue] = useState(4);
  return <NumberStepper label="人数" value={value} min={2} max={20} onItemUpdate={setValue} />;
}

test.each([
  { typed: '7', result: '7' },
  { typed: '1', result: '2' },
  { typed: '99', result: '20' },
  { typed: '', result: '2' },
  { typed: '-5', result: '5' },
  { typed: '2.5', result: '2' },
])('"$typed" becomes $result when the field is left', ({ typed, result }) => {
  render(<Stepper />);
  const field = screen.getByLabelText('人数');
  fireEvent(field, 'focus');
  fireEvent.changeText(field, typed);
  fireEvent(field, 'blur');
  expect(screen.getByLabelText('人数')).toHaveDisplayValue(result);
});

test('on phones, the buttons continue from the typed number while the field has the focus', () => {
  render(<Stepper />);
  const field = screen.getByLabelText('人数');
  fireEvent(field, 'focus');
  fireEvent.changeText(field, '7');
  fireEvent.press(screen.getByLabelText('人数 增加'));
  expect(field).toHaveDisplayValue('8');
  fireEvent(field, 'blur');
  expect(field).toHaveDisplayValue('8');
});
