/*
 * Plays one video full screen and owns its `paused` state, which a tap flips and the end of the
 * video sets. The address and `objectId` go on to VideoPlayView, which finds the source to play
 * and hands it back on a long press, so that `save` works on what is really playing. Deleting is
 * left to the opener's callback.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { saveToAlbum } from '#/platform/media/album';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { Toast } from '#/widgets/overlay/Toast';
import { loadConfig } from '../localPhotoSettings';
import type { VideoProps } from './useVideoSource';
import { VideoPlayView } from './VideoPlayView';

interface Params extends VideoProps {
  /** Shows a button to delete the video. */
  isEdit?: boolean;
  /** Called when the user has confirmed the deletion. */
  callback?: () => void;
}

/**
 * Offers to save the video to the album after a long press. If the settings cannot be read,
 * loadConfig gives an empty record, so nothing is offered.
 */
const save = async (source: string) => {
  if (!(await loadConfig()).AllowManualSave2Local) return;
  if (source.startsWith('http')) return Toast.info(t('网络视频不支持保存'));
  const onPress = () =>
    saveToAlbum(source).catch((error) =>
      Toast.fail(`Save to camera roll error: ${(error as Error).message || 'unknown error'}`),
    );
  ActionModal.alertConfirm(t('确定保存视频吗？'), undefined, undefined, { onPress });
};

export default function VideoPlayPage({ navigation, route }: StackScreenProps<Record<string, Params>>) {
  const { isEdit, callback, videoUrl, objectId } = route.params;
  // This lives here rather than in the player because both the tap and the end of the video change
  // it. After the end it is true, so one tap is enough to play again.
  const [paused, setPaused] = useState(false);
  const askToDelete = () =>
    ActionModal.alertConfirm(t('要删除此视频吗？'), undefined, undefined, {
      text: t('删除'),
      // The opener is told first, then the page closes. Cancelling the dialog does neither.
      onPress: () => {
        callback?.();
        navigation.goBack();
      },
    });
  return (
    <View style={styles.page}>
      <PageHeader
        title={t('视频播放')}
        onBack={() => navigation.goBack()}
        right={isEdit && <BarItems.RightBarItem text={t('删除')} onPress={askToDelete} />}
      />
      <VideoPlayView
        {...{ videoUrl, objectId, paused }}
        controls
        hideVideo={() => setPaused(true)}
        // Browsers pause and resume a video on a tap by themselves.
        onPress={platformName === 'web' ? undefined : () => setPaused(!paused)}
        onLongPress={save}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
