import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import type { GetShowName, Person } from './records';
import { showName } from './showName';

interface Props {
  selectedUsers: readonly Person[];
  /** Names only, without the unit. */
  simple?: boolean;
  getShowName?: GetShowName;
  onDelete?: (person: Person) => void;
  maxWidth?: number;
  /** Keeps the people in one line, which is there before anybody is chosen. */
  emptyText?: string;
}

/** The strip of people who have been chosen. */
export const SelectUsersView = ({ selectedUsers, simple = false, getShowName, maxWidth, ...rest }: Props) => (
  <DeletableTagsView
    dataList={selectedUsers}
    getText={(person) => (getShowName ?? showName)(person, simple)}
    style={{ maxWidth }}
    {...rest}
  />
);
