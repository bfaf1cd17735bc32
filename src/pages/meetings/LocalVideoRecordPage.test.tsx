/*
 * Checks that a video file survives a recording that fails after the camera has named the file. A
 * fake camera writes the file and then throws; the second press on the record button must bring
 * the file into the client's files.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect, useImperativeHandle } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { type Camera, CameraView } from '#/platform/media/CameraView';
import { folders, writeFile } from '#/platform/storage/files';
import { acceptNextTap } from '#/widgets/touches';
import LocalVideoRecordPage from './LocalVideoRecordPage';

jest.mock('#/platform/media/CameraView');
jest.mock('@react-navigation/native', () => ({ useNavigation: () => ({ setOptions: () => undefined }) }));

test('the file of a failed recording is stored when the next recording begins', async () => {
  storage.saveLoginToken('own', '31');
  storage.saveProject(2001, '');
  const record = jest.fn<ReturnType<Camera['record']>, Parameters<Camera['record']>>();
  // Offers record through the ref and reports readiness after mounting. Without onReady the page
  // would refuse to record.
  jest.mocked(CameraView).mockImplementation(({ ref, onReady }) => {
    useImperativeHandle(ref, () => ({ record }) as unknown as Camera);
    useEffect(onReady, [onReady]);
    return <View />;
  });
  // The record button is shown to the creator alone, so the creator has to be the logged-in
  // member.
  const route = { key: 'page', params: { item: { creatorId: storage.getMemberId(), userKey: 904 } } };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <LocalVideoRecordPage navigation={null as never} route={route} />
    </SafeAreaInsetsContext>,
  );
  const press = async () => {
    acceptNextTap();
    const button = await screen.findByLabelText('录制');
    await act(async () => fireEvent.press(button));
  };
  // The path is announced through onFile but not returned, so the page can find the file later
  // only through the note it took.
  record.mockImplementationOnce(async ({ onFile }) => {
    await writeFile(`${folders.temp}/first.mp4`, 'first');
    onFile?.(`${folders.temp}/first.mp4`);
    throw new Error('no space');
  });
  await press();
  // This recording yields no file of its own; the one file expected below must therefore come from
  // the first.
  record.mockResolvedValue(null);
  await press();
  const names = async () => (await OfflineManager2.queryFiles()).data.map(({ name }) => name);
  // Storing goes on after the press, hence the wait. The expected name is the user key 904, a dot
  // and the file's name.
  await waitFor(async () => expect(await names()).toEqual(['904.first.mp4']));
});
