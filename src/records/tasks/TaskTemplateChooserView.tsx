/*
 * Lets the user pick a task template in two steps that share one area of the sheet. The chosen
 * category is the single piece of state: while it is unset, the categories are listed, and setting
 * it swaps in the templates of that category. The chosen template goes straight to the caller.
 * Both lists load through `useRecords` for the project that is current at that moment.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { getTaskTypeList, getTaskTypeTemplateList, type TaskTemplate, type TaskType } from '#/services/tasks';
import { AppText } from '#/widgets/AppText';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';

interface RowProps {
  text: string;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * A disabled row stays visible in the hint colour but doesn't react to a press.
 */
const Row = ({ text, disabled, onPress }: RowProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
  >
    <AppText style={[styles.text, disabled && { color: color.hint }]}>{text}</AppText>
  </Pressable>
);

function TaskCategoryListView({ onItemClick }: { onItemClick: (category: TaskType) => void }) {
  // The categories depend on no filter, so the query is null, and `load` ignores the page number
  // because they are requested in one go.
  const list = useRecords({ load: () => getTaskTypeList({ projectId: storage.loadProject() }), query: null });
  return (
    <RecordList list={list} renderRow={({ item }) => <Row text={item.name} onPress={() => onItemClick(item)} />} />
  );
}

interface TemplatesProps {
  selectedTypeItem: TaskType;
  onSelectTemplate: (template: TaskTemplate) => void;
}

/**
 * Templates that aren't enabled are listed too, but can't be chosen. The launcher, by contrast,
 * leaves them out when it offers the templates of a module.
 */
function TaskTemplateListView({ selectedTypeItem, onSelectTemplate }: TemplatesProps) {
  const list = useRecords({
    // The category's id arrives as the query and the page number from the list, so the templates
    // are requested page by page.
    load: (page, taskTypeId) => getTaskTypeTemplateList({ projectId: storage.loadProject(), taskTypeId, page }),
    query: selectedTypeItem.id,
  });
  return (
    <RecordList
      list={list}
      renderRow={({ item }) => (
        <Row text={item.subject} disabled={item.state !== 'ENABLE'} onPress={() => onSelectTemplate(item)} />
      )}
    />
  );
}

/**
 * Choosing a template doesn't close the sheet. The caller has to do that in `onSelectTemplate`, as
 * the launcher does before it opens the task page.
 */
interface Props {
  onSelectTemplate: (template: TaskTemplate) => void;
  onCancel: () => void;
}

/** A choice of a task template: first the category, then the template. */
export function TaskTemplateChooserView({ onSelectTemplate, onCancel }: Props) {
  // Undefined stands for the first step. Going back unmounts the template list and mounts the
  // category list anew.
  const [category, setCategory] = useState<TaskType>();
  // The first tab leads back to the categories and shows the chosen one's name. The second tab
  // exists just while it is active, so it needs no `onPress`.
  const tab = (text: string, isActive: boolean, onPress?: () => void): ReactNode => (
    <Pressable
      role="tab"
      aria-selected={isActive}
      style={[styles.tab, isActive && { borderColor: AppTheme.primaryColor }]}
      onPress={onPress}
    >
      <AppText style={[styles.text, isActive && { color: AppTheme.primaryColor }]}>{text}</AppText>
    </Pressable>
  );
  return (
    <View>
      <SheetTitle title={t('请选择任务模板')} onClose={onCancel} />
      <View role="tablist" style={styles.tabs}>
        {tab(category?.name ?? t('请选择分类'), !category, () => setCategory(undefined))}
        {category && tab(t('请选择模板'), true)}
      </View>
      <View style={styles.list}>
        {category ? (
          <TaskTemplateListView selectedTypeItem={category} onSelectTemplate={onSelectTemplate} />
        ) : (
          <TaskCategoryListView onItemClick={setCategory} />
        )}
      </View>
    </View>
  );
}

/**
 * Inactive tabs have a transparent border of the same width, so the text doesn't move when a tab
 * becomes active. The fixed list height keeps the sheet from changing size between the two steps.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', paddingHorizontal: space.row, borderBottomWidth: 1, borderColor: color.line },
  tab: {
    minHeight: size.target,
    justifyContent: 'center',
    marginRight: space.row,
    borderBottomWidth: 2,
    borderColor: 'transparent',
  },
  // The last row is only half visible, which shows that the list can be scrolled.
  list: { height: 5.5 * size.target },
  row: { minHeight: size.target, justifyContent: 'center', paddingHorizontal: space.row },
  pressed: { backgroundColor: color.line },
  text: { color: color.text, fontSize: font.value },
});
