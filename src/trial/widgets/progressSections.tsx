/*
 * Shows switches, progress rings, an upload bar and the view for a lost network. The upload bar
 * gets its progress through events and not through props: Uploads keeps a percentage in state and
 * emits it under a key that the bar is given too. The other samples are fixed, and their handlers
 * raise a short toast.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { emit } from '#/platform/events';
import { AppText } from '../../widgets/AppText';
import { StatusActionButton } from '../../widgets/buttons/StatusActionButton';
import { ClearCacheOverLay } from '../../widgets/dialogs/ClearCacheOverLay';
import { BimSwitch } from '../../widgets/inputs/BimSwitch';
import { NetworkErrorView } from '../../widgets/lists/NetworkErrorView';
import { Toast } from '../../widgets/overlay/Toast';
import { CircleProgressBar } from '../../widgets/progress/CircleProgressBar';
import { CircleProgressView } from '../../widgets/progress/CircleProgressView';
import { UploadProgressView } from '../../widgets/progress/UploadProgressView';
import type { GallerySection } from './section';

const say = (text: string) => () => Toast.info(text, 1);

/**
 * The rings go from 0 to 360 in steps of 90, and each shows its value inside. The bars after them
 * cover no progress given, 40 of 100, and finished at 1 of 1.
 */
const Rings = () => (
  <View style={styles.row}>
    {[0, 90, 180, 270, 360].map((progress) => (
      <CircleProgressView key={progress} progress={progress} raduis={28} progressWidth={4} baseProgressWidth={4}>
        <AppText>{progress}</AppText>
      </CircleProgressView>
    ))}
    <CircleProgressBar startDownload={say('下载')} stopDownload={say('暂停')} />
    <CircleProgressBar progress={40} totalNum={100} startDownload={say('下载')} stopDownload={say('暂停')} />
    <CircleProgressBar progress={1} totalNum={1} finishText="12MB " startDownload={say('')} stopDownload={say('')} />
  </View>
);

const Switches = () => (
  <View style={styles.row}>
    <BimSwitch label="关" />
    <BimSwitch label="开" value />
  </View>
);

/**
 * The bar and all three kinds of event must use the same key, as it is what ties them together.
 */
const uploadKey = 'gallery';

/**
 * Each press of 继续 adds 10 and wraps at 100: 30 becomes 40, and 90 becomes 0, so 100 itself is
 * never sent. Cancel and error only emit events and leave the percentage alone, so the next press
 * goes on from the last value.
 */
function Uploads() {
  const [percent, setPercent] = useState(30);
  // Emits after the first render and after each change of percent. React runs the effects of
  // children before those of their parent, so a listener that the bar adds in its own effect is
  // ready for the first event.
  useEffect(() => {
    emit('uploadProcessPercent', uploadKey, percent, 100, true, say('已取消'));
  }, [percent]);
  return (
    <View style={styles.column}>
      <UploadProgressView uploadKey={uploadKey} />
      <View style={styles.row}>
        <StatusActionButton text="继续" onClick={() => setPercent((percent + 10) % 100)} />
        <StatusActionButton text="取消" onClick={() => emit('uploadProcessCancel', uploadKey)} />
        <StatusActionButton text="失败" onClick={() => emit('uploadProcessError', uploadKey, null)} />
        <StatusActionButton text="清除缓存" onClick={() => ClearCacheOverLay.show(say('已清除'))} />
      </View>
    </View>
  );
}

const NoNetwork = () => (
  <View style={{ height: 260 }}>
    <NetworkErrorView click={say('刷新')} />
  </View>
);

export const progressSections: GallerySection[] = [
  { title: '开关', Content: Switches },
  { title: '进度环', Content: Rings },
  { title: '上传进度', Content: Uploads },
  { title: '网络错误', Content: NoNetwork },
];

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 },
  column: { gap: 14 },
});
