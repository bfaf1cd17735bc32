import type { ReactNode } from 'react';
import { FoldingTitle } from './lists/FoldingTitle';
import { useEditableValue } from './useEditableValue';

interface Props {
  title: ReactNode;
  /** Whether the content is open. The user can change it. */
  expand?: boolean;
  onExpand?: (open: boolean) => void;
  /** Shown at the right end of the title. */
  accessory?: ReactNode;
  children?: ReactNode;
}

/** A section of a page that opens and closes. */
export function ExpandableBar({ title, expand = false, onExpand, accessory, children }: Props) {
  const [open, setOpen] = useEditableValue(expand);
  const toggle = () => {
    setOpen(!open);
    onExpand?.(!open);
  };
  return (
    <>
      <FoldingTitle title={title} accessory={accessory} open={open} onPress={toggle} />
      {open && children}
    </>
  );
}
