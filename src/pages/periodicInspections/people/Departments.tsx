/*
 * Draws a department tree that loads one level at a time. Departments fetches what lies directly
 * below its parent and maps it to rows, and an open row renders Departments again with its own id
 * and a level one higher, so the two components call each other until a level comes back empty.
 * Nothing below a closed row is mounted. A tap on a row's name goes to onOpen, which is handed
 * down unchanged.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ItemAction, ItemRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { useRecord } from '#/widgets/lists/useRecord';
import { loadDepartments } from './members';

interface Props {
  /** Shows the departments below this one. Undefined for the top level. */
  parent?: Id;
  level?: number;
  onOpen: (department: Organisation) => void;
}

interface RowProps extends Required<Pick<Props, 'level' | 'onOpen'>> {
  department: Organisation;
  /** The only department of a level is open from the start. */
  startsOpen: boolean;
}

function DepartmentRow({ department, startsOpen, level, onOpen }: RowProps) {
  // startsOpen is only the first value of the state: if the list changes later, a row that is
  // already mounted stays as the user left it.
  const [isOpen, setIsOpen] = useState(startsOpen);
  const { id, name } = department;
  return (
    <>
      <ItemRow
        name={name}
        level={level}
        opens
        actions={
          <ItemAction
            icon={isOpen ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down'}
            label={`${isOpen ? t('收起') : t('展开')} ${name}`}
            onPress={() => setIsOpen(!isOpen)}
          />
        }
        onPress={() => onOpen(department)}
      />
      {isOpen && <Departments parent={id} level={level + 1} onOpen={onOpen} />}
    </>
  );
}

/** The departments of one level. Each one opens its subdepartments and its members. */
export function Departments({ parent, level = 0, onOpen }: Props) {
  // parent is undefined at the top level, and the query is null there, while loadDepartments still
  // gets the undefined that it tests for.
  const { record, isLoading, error, retry } = useRecord({ load: () => loadDepartments(parent), query: parent ?? null });
  if (!record) return <ListEnd isLoading={isLoading} error={error} onRetry={retry} />;
  if (!record.length) return <AppText style={styles.none}>{t('暂无下级部门')}</AppText>;
  // A chain of single departments unfolds by itself, down to the first level that has several or
  // none.
  return record.map((department) => (
    <DepartmentRow key={department.id} {...{ department, level, onOpen }} startsOpen={record.length === 1} />
  ));
}

const styles = StyleSheet.create({
  none: { paddingHorizontal: space.row, paddingVertical: 12, color: color.hint, fontSize: font.body },
});
