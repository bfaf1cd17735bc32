import { type ReactNode, useEffect } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { formatDataSize } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { useReachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { fileIcon } from '#/widgets/documents/fileIcon';

interface Action {
  text: string;
  onPress: () => void;
}

interface Props {
  name: string;
  size?: number;
  /** There is a preview too, but the user wants to open the file in another app. */
  isShown?: boolean;
  /** Without a network, the download is queued. */
  waits?: boolean;
  /** The file is already on this device. */
  isHere?: boolean;
  action: Action;
  /** A second action, which is also available during the download. */
  second?: Action | false;
  /** The progress of the download with a button to cancel it. */
  children?: ReactNode;
}

const explain = ({ isShown, isHere, waits }: Props, reachesServer: boolean): string => {
  if (!isHere && !reachesServer) return waits ? t('暂无网络，可先点“下载”，恢复后自动开始') : t('暂无网络，请稍后重试');
  if (isShown) return isHere ? t('可用其他应用打开') : t('下载后可用其他应用打开');
  return isHere ? t('当前文件无法预览,请用其他应用打开') : t('当前文件无法预览,请下载后用其他应用打开');
};

/** Shown instead of a preview, for files that are opened in another app. */
export const DownloadOffer = ({ children, ...props }: Props) => {
  const { name, size, action, second } = props;
  const reaches = useReachesServer();
  // The user has already pressed the button on the preview, so start at once.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when this opens
  useEffect(() => {
    if (props.isShown) action.onPress();
  }, []);
  return (
    <View style={styles.page}>
      <Image source={fileIcon(name)} style={styles.icon} />
      <AppText style={styles.name}>{name}</AppText>
      {!!size && <AppText style={styles.size}>{formatDataSize(size)}</AppText>}
      {children ? (
        <View style={styles.progress}>{children}</View>
      ) : (
        <>
          <AppText style={styles.text}>{explain(props, reaches)}</AppText>
          <ActionButton {...action} isDisabled={() => false} style={styles.button} />
        </>
      )}
      {second && <ActionButton {...second} isDisabled={() => false} style={styles.button} />}
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 24 },
  icon: { width: 72, height: 72 },
  name: { fontSize: font.dialogButton, color: color.text, textAlign: 'center' },
  size: { fontSize: font.body, color: color.textSecond },
  text: { fontSize: font.value, color: color.textSecond, textAlign: 'center' },
  button: { minWidth: 160, marginTop: 6 },
  progress: { width: '100%', maxWidth: 420 },
});
