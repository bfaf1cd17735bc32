import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { on } from '#/platform/events';
import { UploadingCircleProcessView, UploadingProcessView } from './UploadingProcessView';

interface UploadState {
  percent: number;
  uploading: boolean;
}

interface UploadProgressHandle {
  /** The upload ended in a way that no event tells. */
  onFinish: () => void;
}

interface Props {
  ref?: Ref<UploadProgressHandle>;
  /** The file's `randomKey`. */
  uploadKey: string;
  style?: StyleProp<ViewStyle>;
  /** Shown while uploading in place of the bar. */
  children?: ReactNode;
}

/** Follows the upload of one file and stops it when "uploadProcessCancel" asks for that. */
function useUpload(givenKey: string) {
  const [uploadKey] = useState(givenKey);
  const [state, setState] = useState<UploadState>({ percent: 0, uploading: false });
  const cancel = useRef<(() => void) | null>(null);

  useEffect(() => {
    if (!uploadKey) return;
    const end = (percent: number) => {
      cancel.current = null;
      setState({ percent, uploading: false });
    };
    const ends = [
      on('uploadProcessStart', (key, ok, stop) => {
        if (key !== uploadKey || !ok) return;
        cancel.current = stop;
        setState({ percent: 0, uploading: true });
      }),
      on('uploadProcessPercent', (key, written, total, ok, stop) => {
        if (key !== uploadKey || !ok) return;
        cancel.current ??= stop;
        setState({ percent: total > 0 ? Math.floor((100 * written) / total) : 0, uploading: true });
      }),
      on('uploadProcessFinished', (key, ok) => {
        if (key === uploadKey && ok) end(100);
      }),
      // An upload that fails without a reason has failed all the same.
      on('uploadProcessError', (key) => {
        if (key === uploadKey) end(0);
      }),
      on('uploadProcessCancel', (key) => {
        if (key !== uploadKey && key !== 'all') return;
        cancel.current?.();
        end(0);
      }),
    ];
    return () => {
      for (const stopListening of ends) stopListening();
    };
  }, [uploadKey]);

  const finish = () => {
    cancel.current = null;
    setState({ percent: 100, uploading: false });
  };
  return { ...state, finish };
}

function UploadProgress({ ref, uploadKey, style, children }: Props) {
  const { percent, uploading, finish } = useUpload(uploadKey);
  useImperativeHandle(ref, () => ({ onFinish: finish }));
  if (!uploading) return null;
  return children ? <View style={style}>{children}</View> : <UploadingProcessView height={5} progress={percent} />;
}

/** Shows how far the upload of one file has come; nothing before and after. */
export const UploadProgressView = Object.assign(UploadProgress, { UploadingProcessView, UploadingCircleProcessView });
