import { type Ref, useEffect, useImperativeHandle } from 'react';
import { Keyboard, type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { AddTile } from '#/widgets/media/AddTile';
import { MediaTile } from '#/widgets/media/MediaTile';
import { showActions } from './actionSheet';
import { choose } from './files/chooseFiles';
import { claimLostPhotos } from './files/lostPhotos';
import type { MediaFile } from './files/mediaFile';
import type { MediaChange } from './MediaList';
import { type PhotoOptions, photoActions } from './photoActions';
import { mediaShortcuts } from './shortcuts';
import { useMediaList } from './useMediaList';

interface ImageChooserHandle {
  /** Calls back with a copy of the current list. */
  _loadFile: (callback: (files: MediaFile[]) => void) => void;
}

interface Props extends PhotoOptions, Omit<ViewProps, 'ref'> {
  ref?: Ref<ImageChooserHandle>;
  files?: readonly MediaFile[] | null;
  onChange?: MediaChange;
  maxSelectedCount?: number;
  /** Uploads new files at once. If false, the form uploads them on submit. */
  needUpload?: boolean;
  /** Blocks the page while files are uploaded. */
  needLoading?: boolean;
  /** The user can view photos, but not add or delete any. */
  readOnly?: boolean;
  backgroundColor?: string;
  itemStyle?: StyleProp<ViewStyle>;
}

const Field = ({ ref, files, onChange, maxSelectedCount, needUpload = false, needLoading = true, ...props }: Props) => {
  const { navigation, isShowAlbumSheet, watermarkSetting, needEdit = true, needSave, isAddWaterMark, ...look } = props;
  const { readOnly = false, backgroundColor, style, itemStyle, ...rest } = look;
  const list = useMediaList(files, {
    onChange,
    needUpload,
    loadingText: needLoading ? t('图片上传中...') : undefined,
    failedText: t('上传图片失败'),
  });
  useImperativeHandle(ref, () => ({ _loadFile: (callback) => callback([...list.files]) }));
  const room = (maxSelectedCount || 9) - list.files.length;

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first field on the page claims lost photos, once
  useEffect(() => {
    if (!readOnly) claimLostPhotos(room).then((photos) => photos.length > 0 && list.add(photos));
  }, []);

  const add = () => {
    const options = { navigation, isShowAlbumSheet, watermarkSetting, needSave, isAddWaterMark };
    showActions(photoActions(room, (photos) => photos.length > 0 && list.add(photos), options));
  };
  const preview = (index: number) => {
    Keyboard.dismiss();
    storage.pushNext(null, 'BigImageViewPage', {
      media: list.files.map((file) => ({
        photo: file.url || list.pictureOf(file),
        objectId: file.objectId,
        path: readOnly || !needEdit ? undefined : list.sourceOf(file).path,
      })),
      index,
      isEdit: !readOnly,
      deleteImage: (deleted: number) => {
        const file = list.files[deleted];
        if (file) list.remove(file);
      },
      onDrawn: async (place: number, filePath: string) => {
        const [drawn] = await choose('waterCamera', { max: 1, filePath, needEdit: false, needSave });
        // Only now, because an upload may have replaced the file meanwhile.
        const file = list.files[place];
        if (file && drawn) list.replaceEdited(file, drawn);
      },
    });
  };
  const askToDelete = (file: MediaFile) => {
    Keyboard.dismiss();
    ActionModal.alertConfirm(t('您确认删除此图片么？'), undefined, undefined, {
      text: t('删除'),
      onPress: () => list.remove(file),
    });
  };

  return (
    <View {...rest} style={[style, styles.field, { backgroundColor }]}>
      {list.files.map((file, index) => (
        <MediaTile
          key={file.randomKey ?? file.objectId ?? index}
          url={list.pictureOf(file)}
          objectId={file.objectId}
          uploadKey={file.randomKey}
          failed={Boolean(file.error)}
          label={t('查看照片')}
          deleteLabel={t('删除照片')}
          onPress={() => preview(index)}
          onRetry={() => list.retry(file)}
          onDelete={readOnly ? undefined : () => askToDelete(file)}
          style={itemStyle}
        />
      ))}
      {!readOnly && room > 0 && (
        <AddTile icon="icon_add_picture" label={t('添加照片')} onPress={add} style={itemStyle} />
      )}
    </View>
  );
};

/** The photo field of forms. Its static functions take and choose photos and files without a field on the page. */
export const ImageChooserView = Object.assign(Field, mediaShortcuts);

const styles = StyleSheet.create({
  // The field grows with its rows, so forms may not fix its height.
  field: { flexDirection: 'row', flexWrap: 'wrap', width: '100%', height: 'auto' },
});
