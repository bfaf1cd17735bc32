/*
 * Draws stored files as rows that open on a press and can have a delete button. `AttachmentsView`
 * picks the entries to show and gives each row its actions, and the row calls them back with its
 * file and index. Neither component keeps a list of its own. A deletion is only reported to the
 * caller, who has to pass a new `files` list for the row to disappear.
 */
import { isValidElement, type ReactNode } from 'react';
import {
  Image,
  Keyboard,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewProps,
} from 'react-native';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { DocEntry } from '#/preview/DocEntry';
import type { StoredRecord } from '#/transport/uploads/storedRecord';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { UploadProgressView } from '#/widgets/progress/UploadProgressView';

/** An attachment of a record. */
export type AttachmentFileEntry = Partial<StoredRecord> & { randomKey?: string };

/**
 * The index is the position in the `files` list as passed in, which includes entries that get no
 * row. If the first entry has no `objectId`, the first visible row reports index 1.
 */
type FileAction<Result = void> = (file: AttachmentFileEntry, index: number) => Result;

interface ItemProps {
  file: AttachmentFileEntry;
  index: number;
  tintColor?: string;
  onAction?: FileAction;
  /**
   * Without this action the row has no delete button, which makes the list read-only.
   */
  onDeleteAction?: FileAction;
}

/** The name of a file. A press opens the file. */
function AttachmentItemView({ file, index, tintColor = AppTheme.imageTintColor, ...props }: ItemProps) {
  const { onAction, onDeleteAction } = props;
  // Turns an action into a press handler bound to this row's file and index. The keyboard is
  // closed first, so it doesn't stay open over the preview or the confirmation that the action may
  // show.
  const run = (action: FileAction) => () => {
    Keyboard.dismiss();
    action(file, index);
  };
  return (
    <View style={styles.item}>
      <Pressable role="button" style={styles.file} onPress={onAction && run(onAction)}>
        <Image
          source={loadIcon('icon_blueprint_file')}
          style={styles.icon}
          tintColor={tintColor}
          resizeMode="contain"
        />
        <View style={styles.name}>
          <AppText style={{ color: tintColor, fontSize: font.body }}>{file.name}</AppText>
          {!!file.randomKey && <UploadProgressView key={file.randomKey} uploadKey={file.randomKey} />}
        </View>
      </Pressable>
      {onDeleteAction && (
        <Pressable
          role="button"
          aria-label={`${t('删除')} ${file.name ?? ''}`}
          style={styles.delete}
          onPress={run(onDeleteAction)}
        >
          <Image source={loadIcon('icon_doc_close')} style={styles.icon} tintColor={color.textSecond} />
        </Pressable>
      )}
    </View>
  );
}

interface Props extends ViewProps {
  files?: readonly AttachmentFileEntry[] | null;
  navigation?: MaybeNavigator;
  /** A text, a view, or a function that creates a view from the title's style. */
  title?: ReactNode | ((titleStyle: StyleProp<TextStyle>) => ReactNode);
  /**
   * Used when the title is plain text, and passed on when the title is a function. A finished
   * element keeps its own style.
   */
  titleStyle?: StyleProp<TextStyle>;
  tintColor?: string;
  onDeleteAction?: FileAction;
  /** Called before the default preview. Returns true if it has opened the file itself. */
  onPreviewAction?: (file: AttachmentFileEntry) => unknown;
}

/** The attachments of a record. */
export function AttachmentsView({ files, title, titleStyle = styles.title, tintColor, ...props }: Props) {
  // Takes out the props that are meant for the rows, so that only view props reach the outer
  // `View`.
  const { navigation, onDeleteAction, onPreviewAction, ...view } = props;
  // With no files, the title disappears too, and the view takes up no space in its parent.
  if (!files?.length) return null;
  const preview = (file: AttachmentFileEntry) => {
    // Any truthy result stops the default preview. That includes the promise of an async handler,
    // even if it later resolves to false.
    if (!onPreviewAction?.(file)) DocEntry.attachmentFilePreview(navigation, { file });
  };
  // After a function has been resolved, an element is rendered as it is, while text is wrapped in
  // `AppText` because React Native can't show bare text inside a `View`.
  const heading = typeof title === 'function' ? title(titleStyle) : title;
  return (
    <View {...view}>
      {isValidElement(heading) || !heading ? heading : <AppText style={titleStyle}>{heading}</AppText>}
      {files.map(
        (file, index) =>
          !!file.objectId && (
            <AttachmentItemView
              key={file.objectId}
              {...{ file, index, tintColor, onDeleteAction }}
              onAction={preview}
            />
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { color: color.textSecond, fontSize: font.body },
  item: { flexDirection: 'row', alignItems: 'center' },
  file: { flex: 1, minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: space.target },
  name: { flex: 1 },
  icon: { width: 12, height: 12 },
  delete: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
});
