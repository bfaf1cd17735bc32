/*
 * Shows the picture of one project and, given the right to modify, offers a new photo, one from
 * the album, or the default. A chosen file goes to ClipImagePage with `upload` as its callback, so
 * the upload runs while that page is still open. On success both pages go back, each with its own
 * route key: first this one in `change`, then the clip page once it receives true.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { showActions } from '#/media/actionSheet';
import { choose } from '#/media/files/chooseFiles';
import { previewImages } from '#/media/previewImages';
import { stat } from '#/platform/storage/files';
import { FootBar, perform } from '#/records';
import { hasProjectsModifyAllRight } from '#/rights/projectAuthority';
import { deleteProjectsPeffectPicture, publishSetupChange } from '#/services/projectSetup';
import { type ProjectForm, uploadProjectsPeffectPicture } from '#/services/projects';
import { FullPicture } from '#/widgets/media/FullPicture';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { projectInfo: ProjectForm & { id: Id }; tenantId: Id } };
}

/** The picture of a project, with the choice of another one. */
export default function ProjectImagePage({ navigation, route }: Props) {
  const { projectInfo, tenantId } = route.params;
  const { id, objectId, url } = projectInfo;
  // The stored object takes precedence, and `url` counts only without one. The view and the
  // preview share this value, so they show the same picture.
  const picture = objectId ? { objectId } : { url };

  const change = async (work: () => Promise<unknown>) => {
    const texts = { busy: t('上传中...'), done: t('设置成功'), failed: t('设置失败') };
    const isDone = await perform(work, texts);
    if (isDone) storage.goBack(navigation, route.key);
    // ClipImagePage waits for this result. False keeps it open, so the user can try again with the
    // same clip.
    return isDone;
  };
  const upload = (path: string) =>
    change(async () => {
      // The clip page hands over only a path, so the length that the upload needs is read from the
      // file here. If reading or uploading throws, the change is not published.
      const { size: length } = await stat(path);
      await uploadProjectsPeffectPicture(id, [{ name: 'effectPicture.jpg', path, length }], tenantId);
      publishSetupChange();
    });
  const take = (capture: 'camera' | 'image') => async () => {
    const [file] = await choose(capture, { max: 1, needSave: false });
    // An empty choice gives no first file, and the user stays on this page.
    if (file) storage.pushNext(navigation, 'ClipImagePage', { file, onSuccess: upload });
  };
  const askForPicture = () =>
    showActions([
      { title: t('拍照'), run: take('camera') },
      { title: t('从相册选择'), run: take('image') },
      { title: t('使用默认图片'), run: () => void change(() => deleteProjectsPeffectPicture(id, tenantId)) },
    ]);
  return (
    <Page navigation={navigation} title={t('项目效果图')}>
      {objectId || url ? (
        <Pressable
          role="button"
          aria-label={t('查看照片')}
          style={styles.room}
          onPress={() => void previewImages([picture], 0)}
        >
          <FullPicture {...picture} />
        </Pressable>
      ) : (
        <View style={styles.room}>
          <NoDataView text={t('暂无图片')} />
        </View>
      )}
      {hasProjectsModifyAllRight() && (
        <FootBar actions={[{ text: t('更换图片'), tone: 'main', onPress: askForPicture }]} />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: color.black },
});
