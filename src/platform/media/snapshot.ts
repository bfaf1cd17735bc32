import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { namesOf } from '../internal/storage/filePaths';

/** Renders a view into a PNG file, including its transparency, and returns the path. */
export const snapshot = async (view: RefObject<View | null>): Promise<string> => {
  const uri = await captureRef(view, { format: 'png', result: 'tmpfile' });
  return `/${namesOf(uri).join('/')}`;
};
