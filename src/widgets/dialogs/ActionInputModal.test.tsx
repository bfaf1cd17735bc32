/*
 * Drives the text dialog through its real overlay, as a user would: type, press a button, look at
 * what is left on the screen. The first test covers which texts reach the callback, the second one
 * a callback that opens another question.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { act } from 'react';
import { renderOverlays } from '../overlay/testHelpers';
import { ActionInputModal } from './ActionInputModal';

test.each<[string, string | null, string[], boolean]>([
  ['an empty field', null, [], true],
  ['blanks only', '   ', [], true],
  ['a letter between blanks', ' a ', [' a '], false],
])('%s: the text is passed on as typed, and only if there is one', (_name, typed, answers, stays) => {
  const given: string[] = [];
  renderOverlays();
  act(() => ActionInputModal.showConfirm('新建文件夹', null, {}, { onPress: (_event, text) => given.push(text) }));
  // With null the field is never touched, which differs from typing blanks.
  if (typed !== null) fireEvent.changeText(screen.getByLabelText('新建文件夹'), typed);
  fireEvent.press(screen.getByText('确定'));
  expect(given).toEqual(answers);
  expect(!!screen.queryByText('新建文件夹')).toBe(stays);
  // The cancel action has no callback here, so it closes the dialog even without text.
  if (stays) fireEvent.press(screen.getByText('取消'));
  expect(screen.queryByText('新建文件夹')).toBeNull();
});

test('an answer, also by the return key, can open the next question with an error text', () => {
  renderOverlays();
  // The default value '1' lets the answer pass the check for blanks without any typing.
  const ask = (error = '') =>
    ActionInputModal.showConfirm('授权密码', null, {}, { onPress: () => ask('密码错误') }, '1', error);
  act(() => ask());
  fireEvent(screen.getByLabelText('授权密码'), 'submitEditing');
  expect(screen.getByText('密码错误')).toBeTruthy();
  act(() => ActionInputModal.close());
});
