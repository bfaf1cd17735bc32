import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { on } from '#/platform/events';
import { UploadingCircleProcessView, UploadingProcessView } from './UploadingProcessView';

interface UploadState {
  percent: number;
  uploading: boolean;
}

interface UploadProgressHandle {
  /** Call this if the upload has ended without an event. */
  onFinish: () => void;
}

interface Props {
  ref?: Ref<UploadProgressHandle>;
  /** The file's `randomKey`. */
  uploadKey: string;
  style?: StyleProp<ViewStyle>;
  /** Shown instead of the bar during the upload. */
  children?: ReactNode;
}

/** Follows the upload of one file, and cancels it on "uploadProcessCancel". */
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
      // Some failures have no reason, so do not check for one.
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

/** The progress of one file's upload. Shows nothing before and afterwards. */
export const UploadProgressView = Object.assign(UploadProgress, { UploadingProcessView, UploadingCircleProcessView });
