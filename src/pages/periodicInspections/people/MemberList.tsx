import { ChoosePersonCell } from '#/choosers/people/ChoosePersonCell';
import { maskPhone } from '#/choosers/people/maskPhone';
import { type Id, sameId } from '#/core/ids';
import type { Member } from '#/services/organisation';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';

interface Props {
  load: () => Promise<Member[]>;
  /** What decides who is listed. */
  query: Id;
  emptyText: string;
  /** Whoever is chosen already. */
  chosenId?: Id;
  /** People of several departments say to which they belong. */
  hasDepartments?: boolean;
  onChoose: (person: Member) => void;
}

/** People of whom one is chosen with a press. */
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
          aside={maskPhone(item.phone)}
          onPress={() => onChoose(item)}
        />
      )}
    />
  );
}
