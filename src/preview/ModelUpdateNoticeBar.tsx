/*
 * Asks once, when the bar mounts, whether the downloaded models are outdated, and shows a notice
 * if so. The answer comes from a replaceable slot, and the bar appears only if its version differs
 * from the one stored when the user last closed a notice. That stored version and the component's
 * state together decide what is visible, so closing has to update both.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { font, stateTag } from '#/core/tokens';
import { isWebClient } from '#/platform/client';
import { reachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

interface ModelUpdate {
  /** True if there is a newer version than the downloaded one. */
  isNeedUpdate: boolean;
  /**
   * Identifies the newer version. If it is missing, no bar appears even when isNeedUpdate is true,
   * since undefined means hidden.
   */
  versionId?: Id;
}

/** Replaced by the feature that downloads models. Without it, no model can be outdated. */
export const modelUpdateSlots = {
  // Looked up on this object at each call, so a replacement takes effect only if it is assigned
  // before the bar mounts.
  isQualityModelUpdate: async (_projectId: Id): Promise<ModelUpdate> => ({ isNeedUpdate: false }),
};

/** Tells the user that there is a newer version of the downloaded models, once for each version. */
export function ModelUpdateNoticeBar() {
  const [version, setVersion] = useState<Id>();

  useEffect(() => {
    // The effect has no dependencies, so a network that returns later triggers no check until the
    // bar mounts again.
    if (isWebClient() || !reachesServer()) return;
    modelUpdateSlots.isQualityModelUpdate(storage.loadProject()).then(
      ({ isNeedUpdate, versionId }) => {
        // If version 7 was closed last, an answer of 7 stays hidden, while 8 shows the bar.
        if (isNeedUpdate && !sameId(versionId, storage.getLastModelUpdateVersion())) setVersion(versionId);
      },
      (error: unknown) => logError('newer models', error),
    );
  }, []);

  if (version === undefined) return null;
  const close = () => {
    // Saved only on closing: a notice that the user leaves open comes back at the next mount.
    storage.saveLastModelUpdateVersion(version);
    setVersion(undefined);
  };
  return (
    <View role="status" style={styles.bar}>
      <Image source={loadIcon('icon_nav_notice')} style={styles.mark} tintColor={stateTag.waiting.text} />
      <AppText style={styles.text}>{t('模型有新版本发布了，离线缓存的模型记得更新呦！')}</AppText>
      <TouchTarget role="button" aria-label={t('关闭')} reach={14} onPress={close}>
        <Image source={loadIcon('icon_doc_close')} style={styles.close} tintColor={stateTag.waiting.text} />
      </TouchTarget>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: stateTag.waiting.ground,
  },
  mark: { width: 16, height: 16 },
  text: { flex: 1, color: stateTag.waiting.text, fontSize: font.note },
  close: { width: 16, height: 16 },
});
