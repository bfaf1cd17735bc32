import { ChoosePersonCell } from '#/choosers/people/ChoosePersonCell';
import { type Id, sameId } from '#/core/ids';
import type { Member } from '#/services/organisation';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';

interface Props {
  load: () => Promise<Member[]>;
  /** The list is loaded again when this changes. */
  query: Id;
  emptyText: string;
  /** The person chosen so far. */
  chosenId?: Id;
  /** Shows the department of each person. */
  hasDepartments?: boolean;
  onChoose: (person: Member) => void;
}

/** A list of people from which the user chooses one. */
export function MemberList({ load, query, emptyText, chosenId, hasDepartments, onChoose }: Props) {
  const list = useRecords({ load, query });
  return (
    <RecordList
      list={list}
      empty={<NoDataView text={emptyText} />}
      renderRow={({ item }) => (
        <ChoosePersonCell
          single
          selected={sameId(item.userId, chosenId)}
          name={item.name ?? ''}
          note={hasDepartments ? item.deptName : undefined}
          aside={item.phone}
          onPress={() => onChoose(item)}
        />
      )}
    />
  );
}
