import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import type { GetShowName, Person } from './chooserParams';
import { showName } from './showName';

interface Props {
  selectedUsers: readonly Person[];
  /** Shows names without the unit. */
  simple?: boolean;
  getShowName?: GetShowName;
  onDelete?: (person: Person) => void;
  maxWidth?: number;
  /** Shown if nobody is chosen. Keeps the people in one line. */
  emptyText?: string;
}

/** A strip with the chosen people. */
export const SelectUsersView = ({ selectedUsers, simple = false, getShowName, maxWidth, ...rest }: Props) => (
  <DeletableTagsView
    dataList={selectedUsers}
    getText={(person) => (getShowName ?? showName)(person, simple)}
    style={{ maxWidth }}
    {...rest}
  />
);
