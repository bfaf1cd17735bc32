import { DeletableTagsView } from './DeletableTagsView';
import type { GetShowName, Person } from './records';
import { showName } from './showName';

interface Props {
  selectedUsers: readonly Person[];
  /** Names only, without the unit. */
  simple?: boolean;
  getShowName?: GetShowName;
  onDelete?: (person: Person) => void;
  maxWidth?: number;
}

/** The strip of people who have been chosen. */
export const SelectUsersView = ({ selectedUsers, simple = false, getShowName, onDelete, maxWidth }: Props) => (
  <DeletableTagsView
    dataList={selectedUsers}
    getText={(person) => (getShowName ?? showName)(person, simple)}
    onDelete={onDelete}
    style={{ maxWidth }}
  />
);
