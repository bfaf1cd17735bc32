/*
 * Shows the client's own photos in one of three ways: managing, where a press opens a preview;
 * editing, where presses mark photos to delete; and picking, where presses select photos for
 * `usePicking`. `isEdit` and `isManager` decide which one applies, and `press`, `foot` and the
 * list's props must agree on it. Edit mode has its own selection in `marked`, separate from the
 * one for picking. The list loads again when the album changes, after photos were sent and after
 * an attempt to delete.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Navigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { ALBUM_CHANGED } from '#/media/ownAlbum';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { useReachesServer } from '#/transport/network/connection';
import { FootBar } from '#/widgets/buttons/FootBar';
import { BarItems } from '#/widgets/header/BarItems';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { CameraBar } from './CameraBar';
import { CloudBar } from './CloudBar';
import { deletePhotos, loadOwnPhotos, type OwnPhoto, ownAlbum } from './ownAlbum';
import { PhotoList } from './PhotoList';
import { takePhotos } from './takePhotos';
import { galleryTexts } from './texts';
import { type AlbumParams, preview, usePicking } from './usePicking';

interface Props {
  navigation: Navigator;
  route: { key: string; params?: AlbumParams & { menuId?: string; moduleCode?: string } };
}

/** Photos that are not in the cloud can't be restored, so the question says how many of them there are. */
const questionFor = (photos: readonly OwnPhoto[]) => {
  // Of 5 photos with 2 not in the cloud, the title names 5 and the text warns about 2. If all are
  // in the cloud, the text is empty.
  const lost = photos.filter(({ isInCloud }) => !isInCloud).length;
  return {
    title: t('确定删除这{{count}}张照片吗？', { count: photos.length }),
    text: lost ? t('其中{{lost}}张未同步到云，删除后无法恢复。', { lost }) : '',
    confirm: t('删除'),
  };
};

/** The client's own photos, either to manage them or to select some. */
export default function QRNAppGalleryListPage(props: Props) {
  const { navigation, route } = props;
  const { params } = route;
  const module = params?.moduleCode ? AuthorityUtil.getModuleInfoByCode(params.moduleCode)?.extData : undefined;
  // The page's own parameter wins over the module's setting. If both are missing the user is a
  // manager, since only an explicit false of the module turns that off.
  const isManager = params?.isManager ?? module?.isManager !== false;
  const [isEdit, setEdit] = useState(Boolean(params?.isEdit ?? module?.isEdit));
  const [marked, setMarked] = useState<readonly OwnPhoto[]>([]);
  const list = useRecords({ load: loadOwnPhotos, query: {}, reloadOn: [ALBUM_CHANGED] });
  // Called in every mode, since hooks must run in the same order on each render. Its results are
  // used only when the user picks photos.
  const picking = usePicking(ownAlbum, props);
  const reachesServer = useReachesServer();

  const finish = () => {
    setEdit(false);
    setMarked([]);
  };
  const mark = (photos: OwnPhoto[], wanted: boolean) => {
    // The given photos are taken out first, so adding them can't create duplicates. With 1 and 2
    // marked, marking 2 and 3 gives 1, 2, 3, and unmarking them leaves 1.
    const others = marked.filter(({ id }) => !photos.some((one) => one.id === id));
    setMarked(wanted ? [...others, ...photos] : others);
  };
  const remove = async () => {
    try {
      await deletePhotos(marked);
      // Reached only if the deletion succeeded. After a failure, edit mode and the marks stay, so
      // the user can try again.
      finish();
    } catch (error) {
      logError('deleting photos', error);
      Toast.fail(t('删除失败'));
    }
    list.reload();
  };

  const press = (photo: OwnPhoto) => {
    // Edit mode is checked first, as a manager who is editing must mark photos instead of opening
    // them.
    if (isEdit) mark([photo], !marked.some(({ id }) => id === photo.id));
    else if (isManager) preview(ownAlbum, list.records, photo, true);
    else picking.toggle(photo);
  };
  const foot = () => {
    if (isEdit) {
      const note = t('已经选择{{count}}张照片', { count: marked.length });
      const action = { text: t('删除'), tone: 'return' as const, onPress: () => void remove() };
      return <FootBar note={note} actions={[{ ...action, question: questionFor(marked) }]} column="reading" />;
    }
    if (!isManager) return picking.bar;
    // The default applies if the tenant's configuration has no `tip`. Either text is passed
    // through `t` before it is shown.
    const { tip = '90天' } = TenantCustomConfig.localPhotoCustomConfig().config;
    return <CameraBar limit={t(tip)} onPress={() => takePhotos(true)} />;
  };
  // The default title applies only if none was passed; an empty one is kept.
  const { title = t('App相册') } = params ?? {};
  return (
    <Page
      navigation={navigation}
      column="full"
      title={galleryTexts.GALLERY_TITLE(list.records.length, title)}
      right={
        isManager &&
        list.records.length > 0 && (
          <BarItems.RightBarItem
            text={isEdit ? t('取消') : t('选择')}
            onPress={() => (isEdit ? finish() : setEdit(true))}
          />
        )
      }
    >
      {isManager && reachesServer && <CloudBar photos={list.records as OwnPhoto[]} onSent={list.reload} />}
      <PhotoList
        list={list}
        source={ownAlbum}
        byDay
        chosen={isEdit ? marked : isManager ? undefined : picking.chosen}
        onPress={press}
        onDay={isEdit ? mark : undefined}
      />
      {foot()}
    </Page>
  );
}
