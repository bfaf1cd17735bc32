/*
 * Mounts two compositors, closes the second and checks that the first still finishes a job.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';
import { drawOver } from '../internal/media/pictureJobs';
import { PhotoCompositor } from './PhotoCompositor';

// Replaces the native snapshot with a fixed file name.
jest.mock('react-native-view-shot', () => ({ captureRef: async () => 'marked.jpg' }));

it('still marks photos after a page above the camera with its own compositor has closed', async () => {
  const pages = (isDrawing: boolean) => (
    <>
      <PhotoCompositor />
      {isDrawing && <PhotoCompositor />}
    </>
  );
  const { rerender } = render(pages(true));
  rerender(pages(false));
  const size = { width: 4, height: 3 };
  const marked = { path: '' };
  await act(async () => {
    // Not awaited, because the job ends only after the images below have loaded.
    drawOver({ ...size, uri: 'photo.jpg' }, 'mark.png', { ...size, x: 0, y: 0 }).then((path) => {
      marked.path = path;
    }, console.error);
  });
  await act(async () => {
    // No image really loads in a test, so both are reported as loaded by hand.
    for (const { props } of screen.UNSAFE_queryAllByType(Image)) props.onLoad();
  });
  expect(marked.path).toBe('marked.jpg');
});
