import { memo } from 'react';
import type { DocFile } from '#/services/documents';
import { DocView } from '#/widgets/documents/DocView';

export interface EntryProps {
  file: DocFile;
  onPress?: (file: DocFile) => void;
  onMore?: (file: DocFile) => void;
  /** Called when the user presses the check mark, which is shown only with this callback. */
  onSelect?: (file: DocFile) => void;
  selected?: boolean;
}

/** A file or folder in a list. */
export const FolderRow = memo(({ file, onPress, onMore, onSelect, selected }: EntryProps) => {
  const item = { content: file.name, time: file.createTimeShow, onPress: onPress && (() => onPress(file)) };
  return (
    <DocView
      name={file.name}
      selected={selected}
      onMore={onMore && (() => onMore(file))}
      onSelect={onSelect && (() => onSelect(file))}
    >
      {file.folder ? <DocView.DocFolderItemView {...item} /> : <DocView.DocFileItemView {...item} ext={file.name} />}
    </DocView>
  );
});
