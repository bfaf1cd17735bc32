/*
 * Shows the attachments of a form and lets the user add and delete them. Both ways of editing end
 * in `change`, which puts the new list on screen and hands it to the form. Adding runs through
 * choosing, storing and converting to records, and the list changes only after storing has
 * succeeded. Deleting waits for a confirmation. Because both involve waiting, they build the new
 * list from `latest.current`, not from the list that was rendered when the user pressed.
 */
import { Image, Keyboard, Pressable, StyleSheet, View, type ViewProps } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { choose } from '#/media/files/chooseFiles';
import { storeFiles } from '#/media/files/storeFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import { storedRecord } from '#/transport/uploads/storedRecord';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { useEditableValue } from '#/widgets/useEditableValue';
import { type AttachmentFileEntry, AttachmentsView } from './AttachmentsView';

interface Props extends ViewProps {
  files?: readonly AttachmentFileEntry[] | null;
  /** Called with the whole list after every upload and deletion. All files in it are stored. */
  onChange: (files: AttachmentFileEntry[]) => void;
  navigation?: MaybeNavigator;
  title?: string;
  /** Colour of the upload icon. */
  tintColor?: string;
  /**
   * The greatest number of files, not the length of a text. With the default of 1, another file
   * can be added only after the first is deleted.
   */
  maxLength?: number;
}

/** A field for files of any type. */
export function AttachmentChooserView({ files, onChange, title = t('上传附件'), maxLength = 1, ...props }: Props) {
  const { navigation, tintColor = AppTheme.imageTintColor, style, ...view } = props;
  const [shown, setShown, latest] = useEditableValue(files ?? []);
  const change = (next: AttachmentFileEntry[]) => {
    setShown(next);
    onChange(next);
  };

  const add = async () => {
    Keyboard.dismiss();
    // The picker may offer only what still fits. With `maxLength` 3 and one file present, `room`
    // is 2, so at most two more are requested.
    const room = maxLength - latest.current.length;
    if (room < 1) return Toast.info(t('数量已经达到最大上限'));
    const chosen = await choose('all', { max: room });
    if (!chosen.length) return;
    Toast.loading('', 300);
    try {
      const stored = await storeFiles(chosen);
      Toast.hide();
      // Read the list again here. A list remembered from before the upload would bring back a file
      // that was deleted in the meantime.
      change([...latest.current, ...stored.map(storedRecord)]);
    } catch (error) {
      logError('attachments', error);
      Toast.fail(uploadFailure(error, t('上传文件失败')));
    }
  };
  const askToDelete = (file: AttachmentFileEntry) =>
    ActionModal.alertConfirm(t('您确认删除此附件么？'), undefined, undefined, {
      text: t('删除'),
      // Matching by `objectId` works because `AttachmentsView` draws no row, and so no delete
      // button, for an entry without one.
      onPress: () => change(latest.current.filter(({ objectId }) => objectId !== file.objectId)),
    });

  const isFull = shown.length >= maxLength;
  return (
    <View {...view} style={[styles.field, style]}>
      <View style={styles.head}>
        <AppText style={styles.title}>{title}</AppText>
        <Pressable role="button" aria-label={t('上传附件')} disabled={isFull} style={styles.add} onPress={add}>
          <Image
            source={loadIcon('icon_inspection_form_add')}
            style={styles.icon}
            tintColor={isFull ? color.tabIcon : tintColor}
          />
        </Pressable>
      </View>
      <AttachmentsView
        files={shown}
        navigation={navigation}
        tintColor={color.textSecond}
        onDeleteAction={askToDelete}
        style={styles.files}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { paddingLeft: space.row, paddingRight: space.row - 14, backgroundColor: color.row },
  head: { minHeight: size.row, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, color: color.text, fontSize: font.title },
  add: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 16, height: 16 },
  files: { paddingBottom: 8 },
});
