import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { namesOf } from '../internal/storage/filePaths';

/** Draws a view as it stands into a PNG file, transparent where the view is, and gives the file's path. */
export const snapshot = async (view: RefObject<View | null>): Promise<string> => {
  const uri = await captureRef(view, { format: 'png', result: 'tmpfile' });
  return `/${namesOf(uri).join('/')}`;
};
