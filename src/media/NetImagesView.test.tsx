/*
 * Renders a photo whose recorded address no longer works and fires the image's error event in
 * place of a failed download. The mocked lookup then supplies a new address, which has to replace
 * the old one in the picture.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Image } from 'react-native';
import { getBimFileUrl2 } from '#/transport/uploads/addresses';
import { NetImagesView } from './NetImagesView';
import '.';

jest.mock('#/transport/uploads/addresses');

test('a photo whose address in the record has expired is found by its id', async () => {
  jest.mocked(getBimFileUrl2).mockResolvedValue('https://files.example/fresh.jpg');
  render(<NetImagesView files={[{ objectId: 'ob-1', url: 'https://files.example/expired.jpg' }]} />);
  const picture = () => screen.UNSAFE_getByType(Image);
  expect(picture().props.source.uri).toMatch('expired');
  fireEvent(picture(), 'error');
  await waitFor(() => expect(picture().props.source.uri).toMatch('fresh'));
});
