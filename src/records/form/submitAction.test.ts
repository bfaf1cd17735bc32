/*
 * Presses the button of a form whose photo has failed to upload. The question has to appear on
 * that same press, which works because `ask` calls `retryUploads` before `showProblems`.
 */
import { makeForm } from '#/forms/engine';
import { type MediaFile, senders } from '#/media/files/mediaFile';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { submitAction } from './submitAction';

test('a failed upload is retried before the question, instead of preventing the submit', () => {
  const photo: MediaFile = { name: 'a.jpg', length: 1, randomKey: 'k1', file: new Blob(['x']) };
  const form = makeForm(() => [{ dataKey: 'files', value: [{ ...photo, error: '上传失败' }], convert: () => ({}) }]);
  // `sendFailed` puts the photo back without its `error`, and `willUpload` accepts just such a
  // photo.
  senders.add({ willUpload: ({ error }) => !error, sendFailed: () => form.setValue('files', [photo]) });
  const ask = jest.spyOn(ActionModal, 'alertConfirm').mockReturnValue(undefined as never);
  const question = { title: '是否确定保存？', text: '', confirm: '确定' };
  submitAction(form, { text: '保存', question }).onPress();
  expect(ask).toHaveBeenCalled();
});
